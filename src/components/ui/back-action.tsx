import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';

import { AppBarAction, type AppBarActionProps } from './app-bar';
import { Icon } from './icon';
import { APP_BAR_LAYOUT } from './tokens';

/** The arrow at the beginning of an app bar. */
export function BackAction(props: Pick<AppBarActionProps, 'onPress' | 'hitSlop'>) {
  const { _ } = useLingui();
  return (
    <AppBarAction accessibilityLabel={_('SmBcVU' /* Back */)} edge="leading" {...props}>
      <Icon as={CaretLeftIcon} size={APP_BAR_LAYOUT.actionIconSize} />
    </AppBarAction>
  );
}
