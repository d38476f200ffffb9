import { Stack } from 'expo-router';
import type { ComponentProps } from 'react';
import { Keyboard } from 'react-native';

import { ScreenChangeShield } from '@/components/ui/double-tap-shield';

import { NAVIGATION_SCREEN_OPTIONS } from './screen-options';

/**
 * For every stack of the app: the second tap of a double tap presses nothing on the page that the
 * first one opened. What changes within a page, such as the open tab, raises no shield.
 */
export const PageStack = (props: ComponentProps<typeof Stack>) => (
  <Stack
    layout={({ state, children }) => (
      <ScreenChangeShield screen={state.routes[state.index]?.key}>{children}</ScreenChangeShield>
    )}
    // Where the window still has a web page, Android would leave the keyboard of a field that goes with
    // its screen (react/react-native#57584).
    screenListeners={{ beforeRemove: () => Keyboard.dismiss() }}
    screenOptions={NAVIGATION_SCREEN_OPTIONS.page}
    {...props}
  />
);
