import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';

import { AppBarAction, type AppBarActionProps } from './app-bar';
import { Icon } from './icon';
import { isOwnBackPress } from './parts/past-double-back';
import { APP_BAR_LAYOUT } from './tokens';

/** The arrow at the beginning of an app bar. */
export function BackAction({
  onPress,
  ...props
}: Pick<AppBarActionProps, 'onPress' | 'hitSlop' | 'disabled'>) {
  const { _ } = useLingui();
  return (
    <AppBarAction
      accessibilityLabel={_('SmBcVU' /* Back */)}
      edge="leading"
      onPress={(event) => isOwnBackPress() && onPress?.(event)}
      {...props}
    >
      <Icon as={CaretLeftIcon} size={APP_BAR_LAYOUT.actionIconSize} />
    </AppBarAction>
  );
}
