/*
 * Draws the button that asks for another batch of templates, and the placeholder row shown while
 * recommendations are awaited. Both keep no state: the caller owns the request, passes its
 * progress in as props and hears of a press through onPress. Each builds one translated label for
 * both the visible text and screen readers, so the two cannot drift apart.
 */
import { useLingui } from '@lingui/react';
import { ArrowsClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowsClockwise';
import { Pressable, StyleSheet, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

type ImageTemplateBatchButtonProps = {
  /** Templates are being found. */
  loading: boolean;
  /**
   * Counts only while the button is neither loading nor disabled; false then takes it off the
   * screen.
   */
  hasMore: boolean;
  disabled?: boolean;
  /** For a row of buttons over a canvas. */
  compact?: boolean;
  onPress: () => void;
  testID?: string;
};

/** Asks for other templates than those shown. Without any, it is not there. */
export function ImageTemplateBatchButton({
  loading,
  hasMore,
  disabled = false,
  compact = false,
  onPress,
  testID,
}: ImageTemplateBatchButtonProps) {
  const { _ } = useLingui();
  // A disabled button stays in place, dimmed, even with nothing more to fetch: disabled true and
  // hasMore false still draws, while all three false draws nothing.
  if (!disabled && !loading && !hasMore) return null;
  // Loading blocks presses too, so a second batch cannot be asked for while one is on its way.
  const isOff = disabled || loading;
  const label = loading ? _('U2QgfW' /* Finding more */) : _('Gl2N29' /* Shuffle */);
  if (compact) {
    return (
      <Button
        accessibilityLabel={label}
        accessibilityState={{ busy: loading }}
        className="rounded-full"
        disabled={isOff}
        hitSlop={4}
        onPress={onPress}
        size="sm"
        testID={testID}
        variant="secondary"
      >
        {loading ? <Spinner size="sm" /> : <Icon as={ArrowsClockwiseIcon} size={20} />}
        <Button.Label>{label}</Button.Label>
      </Button>
    );
  }
  // The Pressable has a greater minimum height than the pill inside it, so the touch area reaches
  // beyond what is drawn.
  return (
    <Pressable
      {...ariaState({ disabled: isOff, busy: loading })}
      accessibilityLabel={label}
      className={cn('min-h-12 justify-center active:opacity-pressed', isOff && 'opacity-disabled')}
      disabled={isOff}
      onPress={onPress}
      role="button"
      testID={testID}
    >
      <View className="min-h-9 flex-row items-center gap-1.5 rounded-full bg-secondary px-3">
        {loading ? <Spinner size="sm" /> : <Icon as={ArrowsClockwiseIcon} size={16} />}
        <Typography type="body-xs">{label}</Typography>
      </View>
    </Pressable>
  );
}

/** Stands in for the cards of templates that the server still looks for. */
export function ImageTemplateRecommendationLoading({ testIDPrefix }: { testIDPrefix: string }) {
  const { _ } = useLingui();
  // Labels the group for screen readers and is also drawn over the skeletons. The drawn copy is
  // hidden from them, or it would be read twice, and it lets touches through.
  const label = _('0bPT4W' /* Finding recommended templates */);
  return (
    <View>
      <SkeletonPulseGroup
        accessibilityLabel={label}
        accessible
        className="flex-row gap-2"
        role="progressbar"
        testID={`${testIDPrefix}-skeletons`}
      >
        {[0, 1, 2, 3].map((index) => (
          <View key={index} className="gap-1" testID={`${testIDPrefix}-skeleton-card`}>
            <Skeleton className="h-20 w-24 rounded-media" />
            <Skeleton className="h-3 w-14 rounded-full" />
          </View>
        ))}
      </SkeletonPulseGroup>
      <View
        aria-hidden
        className="items-center justify-center"
        pointerEvents="none"
        style={StyleSheet.absoluteFill}
        testID={`${testIDPrefix}-loading-label`}
      >
        <View className="rounded-full bg-media-scrim px-3 py-1">
          <Typography className="text-xs text-media-foreground" weight="semibold">
            {label}
          </Typography>
        </View>
      </View>
    </View>
  );
}
