import { useLingui } from '@lingui/react';
import { ArrowCounterClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowCounterClockwise';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { LiveRegion } from '@/components/ui/live-region';
import { Typography } from '@/components/ui/typography';

type ProductGenerationErrorStateProps = {
  message: string;
  onRetry: () => void;
  onBack: () => void;
};

export function ProductGenerationErrorState({
  message,
  onRetry,
  onBack,
}: ProductGenerationErrorStateProps) {
  const { _ } = useLingui();
  return (
    <View className="flex-1 items-center justify-center px-page-gutter">
      <LiveRegion
        aria-live="assertive"
        className="w-full max-w-dialog items-center gap-3"
        role="alert"
      >
        <View className="size-16 items-center justify-center rounded-full bg-danger-soft">
          <Icon as={WarningCircleIcon} className="text-on-danger-soft" size={32} />
        </View>
        <Typography align="center" className="text-lg" role="heading" weight="bold">
          {_('CMWU9x' /* Product creation failed */)}
        </Typography>
        <Typography align="center" color="muted" type="body-sm">
          {_(
            'AYG5zM' /* Your design was saved automatically. Try again, or go back to edit the product settings. */,
          )}
        </Typography>
        <View className="w-full rounded-card-compact bg-danger-soft p-3">
          <Typography align="center" className="text-sm text-on-danger-soft">
            {message}
          </Typography>
        </View>
        <Button
          accessibilityLabel={_('clxFkU' /* Create the product again */)}
          className="mt-2 w-full"
          onPress={onRetry}
          variant="brand"
        >
          <Icon as={ArrowCounterClockwiseIcon} size={18} />
          <Button.Label>{_('jEYVpS' /* Try again */)}</Button.Label>
        </Button>
        <Button
          accessibilityLabel={_('fkHdSD' /* Back to the product settings */)}
          className="w-full"
          onPress={onBack}
          variant="secondary"
        >
          <Icon as={CaretLeftIcon} size={18} />
          <Button.Label>{_('vQOQFg' /* Go back */)}</Button.Label>
        </Button>
      </LiveRegion>
    </View>
  );
}
