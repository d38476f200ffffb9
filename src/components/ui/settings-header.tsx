import { useLingui } from '@lingui/react';
import { CaretLeft } from 'phosphor-react-native/src/icons/CaretLeft';
import { StyleSheet, View } from 'react-native';

import { AppBar, AppBarAction } from './app-bar';
import { Icon } from './icon';
import { APP_BAR_LAYOUT } from './tokens';
import { Typography } from './typography';

export function SettingsHeader({ title, onBack }: { title: string; onBack: () => void }) {
  const { _ } = useLingui();
  return (
    <AppBar testID="settings-header">
      <AppBarAction
        accessibilityLabel={_('SmBcVU' /* Back */)}
        edge="leading"
        hitSlop={8}
        onPress={onBack}
      >
        <Icon
          as={CaretLeft}
          className="text-foreground"
          size={APP_BAR_LAYOUT.actionIconSize}
          weight="regular"
        />
      </AppBarAction>
      <View
        className="items-center justify-center px-16"
        pointerEvents="none"
        style={StyleSheet.absoluteFill}
        testID="settings-header-title-container"
      >
        <Typography
          align="center"
          className="text-foreground text-base"
          numberOfLines={1}
          role="heading"
          weight="bold"
        >
          {title}
        </Typography>
      </View>
    </AppBar>
  );
}
