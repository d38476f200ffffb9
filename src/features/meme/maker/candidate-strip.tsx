import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import type { MemeCandidate } from '../schema';

type CandidateStripProps = {
  candidates: MemeCandidate[];
  selectedId: string | null;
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
  useEffect(() => strip.current?.scrollTo({ x: 0, animated: false }), [candidates]);
  if (candidates.length === 0) return null;
  return (
    <View className="flex-row items-center">
      <ScrollView
        ref={strip}
        className="flex-1"
        contentContainerClassName="gap-2 px-page-gutter"
        horizontal
        showsHorizontalScrollIndicator={false}
      >
        {candidates.map((candidate) => {
          const isSelected = candidate.id === selectedId;
          const source = candidate.meta?.origin ?? candidate.meta?.original;
          return (
            <Pressable
              key={candidate.id}
              {...ariaState({ selected: isSelected })}
              className={cn(
                'min-h-12 max-w-70 justify-center rounded-control border px-3.5 py-1.5 active:opacity-pressed',
                isSelected
                  ? 'border-stroke-selected-brand bg-surface-selected-brand'
                  : 'border-border bg-card',
              )}
              onPress={() => onSelect(candidate)}
              role="button"
              testID="meme-candidate"
            >
              <Typography
                className={cn('text-sm', isSelected && 'text-content-brand')}
                numberOfLines={2}
                weight="bold"
              >
                {candidate.display}
              </Typography>
              {source ? (
                <Typography color="muted" numberOfLines={1} type="body-xs">
                  {source}
                </Typography>
              ) : null}
            </Pressable>
          );
        })}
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
