import type { NativeStackNavigationOptions } from 'expo-router';

/** The ways in which a stack screen can appear. Screens draw their own app bars. */
export const NAVIGATION_SCREEN_OPTIONS = {
  page: {
    headerShown: false,
    presentation: 'card',
    gestureEnabled: true,
    gestureDirection: 'horizontal',
  },
  dismissibleTask: {
    headerShown: false,
    presentation: 'fullScreenModal',
    animation: 'slide_from_bottom',
    gestureEnabled: true,
    gestureDirection: 'vertical',
  },
  protectedTask: {
    headerShown: false,
    presentation: 'fullScreenModal',
    animation: 'slide_from_bottom',
    gestureEnabled: false,
  },
  embeddedProtectedTask: {
    headerShown: false,
    presentation: 'card',
    animation: 'slide_from_right',
    gestureEnabled: false,
  },
  transparentOverlay: {
    headerShown: false,
    presentation: 'transparentModal',
    animation: 'fade',
    gestureEnabled: false,
    contentStyle: { backgroundColor: 'transparent' },
  },
} satisfies Record<string, NativeStackNavigationOptions>;
