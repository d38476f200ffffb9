import { View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useKeyboardMetrics } from '@/platform/keyboard';

import { PillButtonsContext } from './button';
import { cn } from './class-names';

export type BottomBarProps = ViewProps & {
  /** The free space under the content where the system keeps none for itself. */
  leastInset?: number;
};

/** The actions of a screen, in one row at its lower edge. Give the main one the class `flex-1`. */
export function BottomBar({ leastInset = 12, className, style, ...props }: BottomBarProps) {
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardMetrics();
  // An open keyboard already covers what the system keeps.
  const bottom = keyboard.visible ? leastInset : Math.max(insets.bottom, leastInset);
  return (
    <PillButtonsContext value={true}>
      <View
        className={cn(
          'flex-row items-center gap-3 border-t border-border bg-card px-page-gutter pt-2',
          className,
        )}
        style={[{ paddingBottom: bottom }, style]}
        {...props}
      />
    </PillButtonsContext>
  );
}
