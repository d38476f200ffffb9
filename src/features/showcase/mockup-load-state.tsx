import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { LiveRegion } from '@/components/ui/live-region';
import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

type MockupLoadStateProps = {
  /** The product could not be loaded; otherwise it is on its way. */
  error: boolean;
  topInset: number;
  onBack: () => void;
  onRetry: () => void;
};

/** Stands in place of the showcase, and can always be left. */
export function MockupLoadState({ error, topInset, onBack, onRetry }: MockupLoadStateProps) {
  const { _ } = useLingui();
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: topInset }}>
      <Pressable
        accessibilityLabel={_('SmBcVU' /* Back */)}
        className="size-12 items-center justify-center rounded-full active:bg-surface-pressed"
        onPress={onBack}
        role="button"
      >
        <Icon as={CaretLeftIcon} size={25} />
      </Pressable>
      <LiveRegion className="flex-1 items-center justify-center px-8 pb-32">
        {error ? (
          <>
            <View className="size-20 items-center justify-center rounded-full bg-destructive/10">
              <Icon as={CloudSlashIcon} className="text-destructive" size={34} />
            </View>
            <Typography align="center" className="mt-5 text-lg" role="heading" weight="bold">
              {_('x7M1BJ' /* Couldn't load this product */)}
            </Typography>
            <Typography align="center" className="mt-1 max-w-dialog" color="muted" type="body-sm">
              {_('j1ms3z' /* Check your connection, or try again later */)}
            </Typography>
            <PillAction
              accessibilityLabel={_('rb3oX4' /* Reload this product */)}
              className="mt-6 min-h-12 px-8"
              onPress={onRetry}
              variant="primary"
            >
              {_('jKkiBC' /* Try again */)}
            </PillAction>
          </>
        ) : (
          <>
            <Spinner size="lg" />
            <Typography align="center" className="mt-4" color="muted" type="body-sm">
              {_('K5xt7B' /* Getting your product ready */)}
            </Typography>
          </>
        )}
      </LiveRegion>
    </View>
  );
}
