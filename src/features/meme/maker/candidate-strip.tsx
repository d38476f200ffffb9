/*
 * Shows the generated texts as a horizontal row of chips of which one can be selected, with a
 * button beside it that asks for others. It keeps no selection of its own: taps go up through the
 * callbacks, and the chosen id comes back as a prop.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { useEffect, useRef } from 'react';
import { ScrollView, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';

import { ChoiceChip } from '../choice-chip';
import type { MemeCandidate } from '../schema';

type CandidateStripProps = {
  candidates: MemeCandidate[];
  selectedId: string | null;
  /**
   * Decides whether the refresh button appears at all.
   */
  supportsExclude: boolean;
  refreshing: boolean;
  onSelect: (candidate: MemeCandidate) => void;
  onRefresh: () => void;
};

/** The generated texts, side by side. */
export function CandidateStrip({
  candidates,
  selectedId,
  supportsExclude,
  refreshing,
  onSelect,
  onRefresh,
}: CandidateStripProps) {
  const { _ } = useLingui();
  const strip = useRef<ScrollView>(null);
  // Runs when the array itself is replaced, so fresh texts start at the left while a mere change
  // of selection leaves the scroll position alone. With no texts there is no scroll view, hence
  // the optional call.
  useEffect(() => strip.current?.scrollTo({ x: 0, animated: false }), [candidates]);
  // Must stay below the hooks, which have to run in the same order on every render.
  if (candidates.length === 0) return null;
  return (
    <View className="flex-row items-center">
      <ScrollView
        ref={strip}
        className="flex-1"
        contentContainerClassName="gap-2 px-page-gutter"
        horizontal
        role="radiogroup"
        showsHorizontalScrollIndicator={false}
      >
        {candidates.map((candidate) => (
          <ChoiceChip
            key={candidate.id}
            className="max-w-70"
            isSelected={candidate.id === selectedId}
            label={candidate.display}
            note={candidate.meta?.origin ?? candidate.meta?.original}
            onPress={() => onSelect(candidate)}
            testID="meme-candidate"
          />
        ))}
      </ScrollView>
      {supportsExclude && (
        <Button
          accessibilityLabel={_('Gl2N29' /* Shuffle */)}
          className="mx-2"
          onPress={onRefresh}
          pending={refreshing}
          size="icon"
          variant="secondary"
        >
          <Icon as={ArrowClockwiseIcon} />
        </Button>
      )}
    </View>
  );
}
