/*
 * Shows a row of tags that scrolls sideways, each marked as held or not, under a count of the held
 * ones. It keeps no state: a press hands the tag to the parent, whether it is to be added or
 * removed, and the marks follow when new held tags come in. The limit is only displayed here; the
 * parent's press handler enforces it.
 */
import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { Pressable, ScrollView, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { Counter } from './counter';
import { hasWorkTag, WORK_PUBLISH_LIMITS } from './work-publish-rules';

type SuggestedTagsProps = {
  /**
   * Also used as React keys, so no tag may be in the list twice.
   */
  tags: readonly string[];
  /**
   * May contain tags that are not suggested. With four held, of which one is suggested, the count
   * shows 4 and one chip is marked.
   */
  held: readonly string[];
  disabled: boolean;
  onPress: (tag: string) => void;
};

/** Tags that can be put into the text with one press, and taken out with another. */
export function SuggestedTags({ tags, held, disabled, onPress }: SuggestedTagsProps) {
  const { _ } = useLingui();
  // A press on a chip works while the keyboard is open, without closing it first. The negative
  // margin lets the row reach the page's edges, and the inner padding puts the first chip back in
  // line.
  return (
    <View className="gap-2">
      <View className="flex-row items-baseline justify-between">
        <Typography className="text-xs text-muted-foreground">
          {_('0naAVm' /* Suggested tags */)}
        </Typography>
        <Counter count={held.length} limit={WORK_PUBLISH_LIMITS.tags} />
      </View>
      <ScrollView
        className="-mx-page-gutter"
        contentContainerClassName="gap-2 px-page-gutter"
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
      >
        {tags.map((tag) => (
          <SuggestedTag
            key={tag}
            disabled={disabled}
            onPress={() => onPress(tag)}
            selected={hasWorkTag(held, tag)}
            tag={tag}
          />
        ))}
      </ScrollView>
    </View>
  );
}

type SuggestedTagProps = {
  tag: string;
  selected: boolean;
  disabled: boolean;
  onPress: () => void;
};

function SuggestedTag({ tag, selected, disabled, onPress }: SuggestedTagProps) {
  const { _ } = useLingui();
  // Shared by the text and the check mark. Weight, mark and spoken label change as well, so the
  // state does not hang on colour alone.
  const color = selected ? 'text-content-brand' : 'text-muted-foreground';
  return (
    <Pressable
      {...ariaState({ selected, disabled })}
      accessibilityLabel={
        selected
          ? _('g-wnpY' /* Remove tag {tag} */, { tag })
          : _('UNT8rU' /* Add tag {tag} */, { tag })
      }
      className={cn(
        'min-h-9 flex-row items-center gap-1 rounded-full border border-border bg-muted-surface px-3 active:opacity-pressed disabled:opacity-disabled',
        selected && 'border-stroke-selected-brand bg-surface-selected-brand',
      )}
      disabled={disabled}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      role="button"
    >
      <Typography className={cn('text-sm', color)} weight={selected ? 'semibold' : 'normal'}>
        #{tag}
      </Typography>
      {selected && <Icon as={CheckIcon} className={color} size={14} weight="bold" />}
    </Pressable>
  );
}
