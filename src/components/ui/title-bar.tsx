import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppBar } from './app-bar';
import { BackAction } from './back-action';
import { cn } from './class-names';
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

/** The way back, and the title in the middle of the screen whatever stands beside it. */
export function TitleBar({
  title,
  onBack,
  leading,
  trailing,
  titleClassName,
  className,
  testID,
}: TitleBarProps) {
  return (
    <AppBar className={className} testID={testID}>
      <View
        className="items-center justify-center px-16"
        pointerEvents="none"
        style={StyleSheet.absoluteFill}
      >
        <Typography
          align="center"
          className={cn('text-base', titleClassName)}
          numberOfLines={1}
          role="heading"
          weight="bold"
        >
          {title}
        </Typography>
      </View>
      {leading ?? <BackAction hitSlop={8} onPress={onBack} />}
      {trailing && <View className="ml-auto">{trailing}</View>}
    </AppBar>
  );
}
