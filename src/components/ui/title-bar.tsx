import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { AppBar } from './app-bar';
import { BackAction } from './back-action';
import { cn } from './class-names';
import { APP_BAR_ACTION_OPTICAL_INSET, APP_BAR_LAYOUT } from './tokens';
import { Typography } from './typography';

export type TitleBarProps = {
  title: string;
  onBack?: () => void;
  /** In place of the arrow back. */
  leading?: ReactNode;
  /** One action at the end of the bar. */
  trailing?: ReactNode;
  /** For a title that also tells a state by its colour. */
  titleClassName?: string;
  className?: string;
  testID?: string;
};

/** What an icon at the edge of the bar takes up. */
const ACTION_WIDTH = APP_BAR_LAYOUT.actionSize - APP_BAR_ACTION_OPTICAL_INSET;

/**
 * The way back, and the title in the middle of the screen. A title that is too long for that takes
 * all the room between the actions.
 */
export function TitleBar({
  title,
  onBack,
  leading,
  trailing,
  titleClassName,
  className,
  testID,
}: TitleBarProps) {
  const [startWidth, setStartWidth] = useState(ACTION_WIDTH);
  const [endWidth, setEndWidth] = useState(trailing ? ACTION_WIDTH : 0);
  return (
    <AppBar className={className} testID={testID}>
      <View onLayout={(event) => setStartWidth(event.nativeEvent.layout.width)}>
        {leading ?? <BackAction hitSlop={8} onPress={onBack} />}
      </View>
      <Counterweight width={endWidth - startWidth} />
      <Typography
        align="center"
        className={cn('mx-2 shrink grow text-base', titleClassName)}
        numberOfLines={1}
        role="heading"
        weight="bold"
      >
        {title}
      </Typography>
      <Counterweight width={startWidth - endWidth} />
      <View onLayout={(event) => setEndWidth(event.nativeEvent.layout.width)}>{trailing}</View>
    </AppBar>
  );
}

/** Takes its width from what the title leaves, before the title itself grows. */
const Counterweight = ({ width }: { width: number }) => (
  <View style={{ flexGrow: 1000, maxWidth: Math.max(0, width) }} />
);
