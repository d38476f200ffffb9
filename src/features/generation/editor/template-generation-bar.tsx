/*
 * Turns the state of a price quote into the look of one generate button. The quote is loading,
 * failed, absent or known, and look picks the label, note and screen reader text for that case. A
 * failed quote can turn the same button into a retry, and a cost the user can't afford adds a line
 * above it. Nothing is fetched here; the props carry it all in.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';

import { GenerateButton, GenerateNote, useRemainingUses } from '../generate-button';

export type TemplateGenerationBarProps = {
  disabled?: boolean;
  /** A generation is being started. */
  isPending: boolean;
  quotePending?: boolean;
  quoteError?: boolean;
  creditCost?: number;
  creditBalance?: number;
  canAfford?: boolean;
  fullWidth?: boolean;
  /** Without it, the button is less wide. */
  hasIcon?: boolean;
  className?: string;
  buttonClassName?: string;
  onRetryQuote?: () => void;
  onPress: () => void;
};

/** The button that generates, with what the user's credits still allow. */
export function TemplateGenerationBar({
  disabled = false,
  isPending,
  quotePending = false,
  quoteError = false,
  creditCost,
  creditBalance = 0,
  canAfford,
  fullWidth = false,
  hasIcon = true,
  className,
  buttonClassName,
  onRetryQuote,
  onPress,
}: TemplateGenerationBarProps) {
  const { _ } = useLingui();
  const isQuoted = creditCost !== undefined;
  // A hook can't be called conditionally, so it runs before a cost is known, with 0 in its place.
  // Its texts are used once isQuoted holds, so that 0 doesn't reach the user.
  const uses = useRemainingUses({ balance: creditBalance, cost: creditCost ?? 0 });
  // An undefined canAfford means not known yet and must not count as too dear. This changes the
  // texts alone; blocking the press is left to disabled.
  const isTooDear = isQuoted && canAfford === false;
  const tooDear = _('XofeYk' /* Not enough uses left for this */);
  // When set, it replaces onPress and lifts disabled, since a failed quote may be the very reason
  // for disabled. With disabled and quoteError both true, a press still asks for the quote again;
  // quotePending blocks it even then.
  const retryQuote = quoteError ? onRetryQuote : undefined;
  const generate = _('5uTUkL' /* Generate */);

  // The order decides: loading wins over an error, and both win over a cost that is still in the
  // props.
  const look = () => {
    if (quotePending) {
      return {
        label: generate,
        accessibilityLabel: _('0E4voY' /* Loading available uses */),
        note: (
          <Skeleton
            className="mt-1 h-2 w-16 rounded-full opacity-40"
            testID="template-generation-usage-skeleton"
          />
        ),
      };
    }
    if (quoteError) {
      return {
        icon: ArrowClockwiseIcon,
        label: _('YvXpzm' /* Try again */),
        accessibilityLabel: _('8X9gc4' /* Couldn't load available uses. Retry. */),
        note: <GenerateNote>{_('HBFX4_' /* Uses left unknown */)}</GenerateNote>,
      };
    }
    if (!isQuoted) return { label: generate, accessibilityLabel: generate };
    return {
      label: generate,
      accessibilityLabel: isTooDear ? tooDear : uses.action,
      contentTestID: 'template-generation-action-content',
      note: <GenerateNote testID="template-generation-remaining-uses">{uses.note}</GenerateNote>,
    };
  };
  // The label for the screen reader is taken out because a pending start replaces it. The rest is
  // spread before the icon override, so hasIcon false removes the retry icon too.
  const { accessibilityLabel, ...content } = look();
  return (
    <View className={cn('gap-1.5', fullWidth && 'w-full', className)}>
      {isTooDear && (
        <Typography align="end" className="text-xs text-on-danger-soft" numberOfLines={1}>
          {tooDear}
        </Typography>
      )}
      <GenerateButton
        {...content}
        {...(!hasIcon && { icon: null })}
        accessibilityLabel={isPending ? _('qfXFWt' /* Starting to generate */) : accessibilityLabel}
        busy={isPending}
        className={cn(fullWidth && 'w-full', buttonClassName)}
        disabled={quotePending || (disabled && !retryQuote)}
        onPress={retryQuote ?? onPress}
      />
    </View>
  );
}
