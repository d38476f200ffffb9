import type { ReactNode } from 'react';
import { View } from 'react-native';

import { AppBar } from './app-bar';
import { BackAction } from './back-action';
import { APP_BAR_ACTION_OPTICAL_INSET, APP_BAR_LAYOUT } from './tokens';
import { Typography } from './typography';

type TitleBarProps = {
  title: string;
  weight?: 'semibold' | 'bold';
  onBack: () => void;
  /** One action at the end of the bar. */
  trailing?: ReactNode;
  testID?: string;
};

/** The way back, and the title in the middle of the screen. */
export function TitleBar({ title, weight = 'bold', onBack, trailing, testID }: TitleBarProps) {
  return (
    <AppBar testID={testID}>
      <BackAction onPress={onBack} />
      <Typography
        align="center"
        className="flex-1 text-lg"
        numberOfLines={1}
        role="heading"
        weight={weight}
      >
        {title}
      </Typography>
      {trailing ?? <View style={BALANCE} />}
    </AppBar>
  );
}

// As wide as the room that the back arrow takes.
const BALANCE = { width: APP_BAR_LAYOUT.actionSize - APP_BAR_ACTION_OPTICAL_INSET };
