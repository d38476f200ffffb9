/*
 * Draws a row of tabs for the tools that a mode offers, and scrolls sideways when they do not fit.
 * It keeps no state: the parent passes the active tool in and hears of each press through
 * onToolChange. One table sets both the tabs on screen and the types of the tools.
 */
import { useLingui } from '@lingui/react';
import { Pressable, ScrollView, useWindowDimensions, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

/**
 * The order here is the order on screen.
 */
const TOOLS = {
  product: ['products', 'placement', 'cutout', 'template', 'pattern', 'style'],
  artwork: ['cutout', 'template', 'pattern', 'style', 'size'],
} as const;

type Mode = keyof typeof TOOLS;
/**
 * With a mode given, only its own tools are allowed: "size" is a tool of artwork but not of
 * product. Without one, it is the union of both lists.
 */
export type CreationTool<Of extends Mode = Mode> = (typeof TOOLS)[Of][number];

type CreationToolTabsProps<Of extends Mode> = {
  /** What is being made. */
  mode: Of;
  /**
   * With null, no tab is marked.
   */
  activeTool: CreationTool<Of> | null;
  onToolChange: (tool: CreationTool<Of>) => void;
};

/** The tools of an editor, along its lower edge. */
export function CreationToolTabs<Of extends Mode>({
  mode,
  activeTool,
  onToolChange,
}: CreationToolTabsProps<Of>) {
  const { _ } = useLingui();
  const { width } = useWindowDimensions();
  // Covers the tools of both modes, so a tool added to the table without a name fails the type
  // check. The words need not match the key: "pattern" reads as Images.
  const names: Record<CreationTool, string> = {
    products: _('kD3pWm' /* Products */),
    placement: _('tH8vQz' /* Placement */),
    cutout: _('nkQ1vt' /* Cutout */),
    template: _('Z-KZ-3' /* Templates */),
    pattern: _('zF2vFU' /* Images */),
    style: _('3flZyO' /* Styles */),
    size: _('cCpqQ3' /* Size */),
  };
  // In artwork mode each of the five tabs is at least a fifth of the window wide, 78 points of
  // 390, and longer words widen it. The cast in onPress holds because the tool was read from the
  // list of this very mode.
  const tabs = TOOLS[mode].map((tool) => {
    const isActive = tool === activeTool;
    return (
      <Pressable
        key={tool}
        {...ariaState({ selected: isActive })}
        accessibilityLabel={names[tool]}
        className={cn(
          'min-h-12 grow items-center justify-center active:opacity-pressed',
          mode === 'product' ? 'min-w-12 px-2' : 'px-1',
        )}
        onPress={() => onToolChange(tool as CreationTool<Of>)}
        role="tab"
        // Equal shares, as long as the words fit.
        style={mode === 'artwork' && { minWidth: width / TOOLS[mode].length }}
      >
        <Typography
          className={cn('text-sm', !isActive && 'text-muted-foreground')}
          numberOfLines={1}
          weight={isActive ? 'bold' : 'normal'}
        >
          {names[tool]}
        </Typography>
        <View className={cn('mt-1 h-1 w-5 rounded-full', isActive && 'bg-foreground')} />
      </Pressable>
    );
  });
  return (
    <View className="border-t border-border" role="tablist">
      <ScrollView
        contentContainerClassName="min-w-full"
        horizontal
        showsHorizontalScrollIndicator={false}
      >
        {tabs}
      </ScrollView>
    </View>
  );
}
