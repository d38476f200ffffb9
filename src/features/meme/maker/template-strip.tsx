import { Pressable, ScrollView } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';

import type { MemeTemplate, SlotValues } from '../schema';
import { isTemplateUsable } from './template-rules';

type TemplateStripProps = {
  templates: MemeTemplate[];
  activeId: string;
  slotValues: SlotValues;
  onSelect: (template: MemeTemplate) => void;
};

/** The other looks that the same texts can have. */
export function TemplateStrip({ templates, activeId, slotValues, onSelect }: TemplateStripProps) {
  if (templates.length <= 1) return null;
  return (
    <ScrollView
      contentContainerClassName="gap-2 px-page-gutter"
      horizontal
      showsHorizontalScrollIndicator={false}
    >
      {templates.map((template) => {
        const isActive = template.id === activeId;
        const isUsable = isTemplateUsable(template, slotValues);
        return (
          <Pressable
            key={template.id}
            {...ariaState({ selected: isActive, disabled: !isUsable })}
            accessibilityLabel={template.title}
            className={cn(
              'size-15 overflow-hidden rounded-card-tight border-2 active:opacity-pressed',
              isActive ? 'border-stroke-selected-brand' : 'border-border',
              !isUsable && 'opacity-30',
            )}
            disabled={isActive || !isUsable}
            onPress={() => onSelect(template)}
            role="button"
          >
            <Image
              accessible={false}
              className="size-full bg-media-preview-canvas"
              imageDelivery="thumbnail"
              recyclingKey={template.id}
              source={template.previewUrl}
            />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}
