import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { TitleBar, type TitleBarProps } from '@/components/ui/title-bar';

import { useGoBack } from './go-back';

type PageProps = Omit<TitleBarProps, 'className' | 'testID'> & {
  barClassName?: string;
  barTestID?: string;
  /** The ground, where it is not the screen's usual one. */
  className?: string;
  /** Keeps what lies at the lower edge above the keyboard. */
  avoidsKeyboard?: boolean;
  testID?: string;
  children: ReactNode;
};

/** A screen below the status bar, with its title and the way back. */
export function Page({
  barClassName,
  barTestID,
  className,
  avoidsKeyboard = false,
  testID,
  children,
  ...bar
}: PageProps) {
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  const Frame = avoidsKeyboard ? KeyboardAvoidingView : View;
  return (
    <Frame
      className={cn('flex-1 bg-background', className)}
      style={{ paddingTop: top }}
      testID={testID}
    >
      <TitleBar className={barClassName} onBack={goBack} testID={barTestID} {...bar} />
      {children}
    </Frame>
  );
}
