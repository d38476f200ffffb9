import { useLingui } from '@lingui/react';
import { CaretLeft } from 'phosphor-react-native/src/icons/CaretLeft';

import { AppBarAction } from './app-bar';
import { Icon } from './icon';
import { APP_BAR_LAYOUT } from './tokens';

/** The arrow at the beginning of an app bar. */
export function BackAction({ onPress }: { onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <AppBarAction accessibilityLabel={_('SmBcVU' /* Back */)} edge="leading" onPress={onPress}>
      <Icon as={CaretLeft} size={APP_BAR_LAYOUT.actionIconSize} />
    </AppBarAction>
  );
}
