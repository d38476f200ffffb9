import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';

import { AppBarAction, type AppBarActionProps } from './app-bar';
import { Icon } from './icon';
import { isOwnBackPress } from './parts/past-double-back';
import { APP_BAR_LAYOUT } from './tokens';

type BackActionProps = Pick<
  AppBarActionProps,
  'onPress' | 'hitSlop' | 'disabled' | 'accessibilityLabel'
> & {
  /** On a picture, the arrow has a dark disc and stands clear of the edge. */
  isOnPicture?: boolean;
};

/** The arrow at the beginning of an app bar. */
export function BackAction({ onPress, isOnPicture = false, ...props }: BackActionProps) {
  const { _ } = useLingui();
  return (
    <AppBarAction
      accessibilityLabel={_('SmBcVU' /* Back */)}
      className={isOnPicture ? 'bg-media-scrim' : undefined}
      edge={isOnPicture ? undefined : 'leading'}
      onPress={(event) => isOwnBackPress() && onPress?.(event)}
      {...props}
    >
      <Icon
        as={CaretLeftIcon}
        className={isOnPicture ? 'text-media-foreground' : undefined}
        size={APP_BAR_LAYOUT.actionIconSize}
      />
    </AppBarAction>
  );
}
