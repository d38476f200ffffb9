import { Stack } from 'expo-router';
import type { ComponentProps } from 'react';

import { NAVIGATION_SCREEN_OPTIONS } from '@/navigation/screen-options';

type ScreenOptions = ComponentProps<typeof Stack.Screen>['options'];

/** The screens that open in another way than a plain page. The router finds all others by itself. */
const SCREENS: Record<string, ScreenOptions> = {
  '(auth)': NAVIGATION_SCREEN_OPTIONS.dismissibleTask,
  app: { animation: 'none' },
  'product/mockup/[id]': { animation: 'fade' },
  search: { animation: 'none' },
  'shop-qr': NAVIGATION_SCREEN_OPTIONS.transparentOverlay,
  scan: NAVIGATION_SCREEN_OPTIONS.dismissibleTask,
  webview: { animation: 'slide_from_right' },
  'settings/index': {
    ...NAVIGATION_SCREEN_OPTIONS.page,
    animation: 'slide_from_right',
    animationTypeForReplace: 'push',
  },
  'gallery/search': { animation: 'none' },
  'gallery/post/new': NAVIGATION_SCREEN_OPTIONS.protectedTask,
  'gallery/template/[id]': { animation: 'none' },
  'artwork-editor': NAVIGATION_SCREEN_OPTIONS.embeddedProtectedTask,
  'quick-design/index': NAVIGATION_SCREEN_OPTIONS.embeddedProtectedTask,
};

export function RootStack() {
  return (
    <Stack screenOptions={NAVIGATION_SCREEN_OPTIONS.page}>
      {Object.entries(SCREENS).map(([name, options]) => (
        <Stack.Screen key={name} name={name} options={options} />
      ))}
    </Stack>
  );
}
