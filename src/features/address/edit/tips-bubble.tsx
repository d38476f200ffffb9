import { Pressable, ScrollView, View, type ViewProps } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { HighlightText } from '@/components/ui/highlight-text';
import { Typography } from '@/components/ui/typography';

export type Tip = { id: string; title: string; subtitle?: string; keyword?: string };

type TipsBubbleProps = {
  tips: Tip[];
  onSelect: (tip: Tip) => void;
  maxHeight?: number;
  /** How far the arrow stands from the left edge. */
  arrowOffset?: number;
};

/** In a browser, a press would take the focus from the field, and the bubble with it. */
const KEEP_FOCUS = {
  onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault(),
} as ViewProps;

/**
 * Suggestions for the field before it, which lie over what follows. Android hands a touch only to
 * what lies within all of its parents, so the bubble has its own height and takes it back as margin.
 */
export function TipsBubble({ tips, onSelect, maxHeight = 200, arrowOffset = 24 }: TipsBubbleProps) {
  if (tips.length === 0) return null;
  return (
    <View className="z-10 -mb-52 h-52 pr-4 pl-27" pointerEvents="box-none" testID="tips-bubble">
      <View className="pt-1.5" {...KEEP_FOCUS}>
        <View
          className="absolute top-0 size-3 rotate-45 border border-border bg-popover"
          style={{ left: arrowOffset }}
        />
        <View
          className="overflow-hidden rounded-lg border border-border bg-popover"
          style={{ boxShadow: '0 4px 12px rgba(11, 14, 14, 0.12)' }}
        >
          <ScrollView
            bounces={false}
            keyboardShouldPersistTaps="handled"
            nestedScrollEnabled
            showsVerticalScrollIndicator={false}
            style={{ maxHeight }}
          >
            {tips.map((tip, index) => (
              <Pressable
                className={cn(
                  'min-h-12 justify-center px-3 py-2 active:bg-surface-pressed',
                  index > 0 && 'border-t border-border',
                )}
                key={`${tip.id}-${index}`}
                onPress={() => onSelect(tip)}
                role="button"
              >
                <HighlightText
                  className="text-sm"
                  keyword={tip.keyword}
                  numberOfLines={1}
                  text={tip.title}
                />
                {tip.subtitle ? (
                  <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
                    {tip.subtitle}
                  </Typography>
                ) : null}
              </Pressable>
            ))}
          </ScrollView>
        </View>
      </View>
    </View>
  );
}
