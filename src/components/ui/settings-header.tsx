/*
 * A bar with a back button and a title laid over its whole width, so that the title is centred on
 * the bar and not on the space beside the button.
 */
import { StyleSheet, View } from 'react-native';

import { AppBar } from './app-bar';
import { BackAction } from './back-action';
import { Typography } from './typography';

export function SettingsHeader({ title, onBack }: { title: string; onBack: () => void }) {
  // The title's layer covers the button, so it must let touches through. Its side padding keeps a
  // long title, cut to one line, away from the button.
  return (
    <AppBar testID="settings-header">
      <BackAction hitSlop={8} onPress={onBack} />
      <View
        className="items-center justify-center px-16"
        pointerEvents="none"
        style={StyleSheet.absoluteFill}
        testID="settings-header-title-container"
      >
        <Typography
          align="center"
          className="text-base text-foreground"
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
