import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import type { useGalleryGenerationCreditQuote } from '@/features/gallery/tasks/queries';

import { GenerateButton, GenerateNote, useRemainingUses } from './generate-button';

type QuotedGenerateButtonProps = {
  quote: ReturnType<typeof useGalleryGenerationCreditQuote>;
  label: string;
  /** The label for the screen reader, with what the generation takes if that is known. */
  spokenLabel: string;
  busy: boolean;
  disabled?: boolean;
  onPress: () => void;
  testID: string;
  loadingTestID: string;
};

/** Starts a generation that the user can afford, and says what it takes. */
export function QuotedGenerateButton({
  quote: { data, isError, refetch },
  label,
  spokenLabel,
  busy,
  disabled = false,
  onPress,
  testID,
  loadingTestID,
}: QuotedGenerateButtonProps) {
  const { _ } = useLingui();
  const { note } = useRemainingUses(data ?? { balance: 0, cost: 0 });
  const tooDear = _('XofeYk' /* Not enough uses left for this */);
  const isTooDear = data?.canAfford === false;
  const spoken = isTooDear ? tooDear : spokenLabel;
  return (
    <View className="gap-2">
      {isError && !data && (
        <Button
          accessibilityLabel={_('8X9gc4' /* Couldn't load available uses. Retry. */)}
          className="self-center rounded-full"
          onPress={() => void refetch()}
          size="sm"
          variant="secondary"
        >
          <Icon as={ArrowClockwiseIcon} size={16} />
          <Button.Label>{_('uOYTNW' /* Check uses again */)}</Button.Label>
        </Button>
      )}
      {isTooDear && (
        <Typography align="center" className="text-xs text-on-danger-soft">
          {tooDear}
        </Typography>
      )}
      <View testID={testID}>
        <GenerateButton
          accessibilityLabel={busy ? _('qfXFWt' /* Starting to generate */) : spoken}
          busy={busy}
          className="w-full"
          contentTestID={`${testID}-content`}
          disabled={disabled || !data?.canAfford}
          label={label}
          note={
            data ? (
              <GenerateNote testID={`${testID}-usage`}>{note}</GenerateNote>
            ) : isError ? undefined : (
              <Skeleton className="mt-1 h-2 w-16 rounded-full opacity-40" testID={loadingTestID} />
            )
          }
          onPress={onPress}
        />
      </View>
    </View>
  );
}
