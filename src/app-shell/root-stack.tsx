import { Stack } from 'expo-router';
import { type ComponentProps, Fragment, type ReactElement } from 'react';

import { useOwnerNumber } from '@/data/owner-number';
import { PageStack } from '@/navigation/page-stack';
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

/** Begins anew for another person, who must not find what the one before has filled in. */
const OwnScreen = ({ children }: { children: ReactElement }) => (
  <Fragment key={useOwnerNumber()}>{children}</Fragment>
);

/** Sign-in has still to lead back, and the tabs would forget which of them is open. */
const SHARED = ['(auth)', '(tabs)'];

export function RootStack() {
  return (
    <PageStack
      screenLayout={({ route, children }) =>
        SHARED.includes(route.name) ? children : <OwnScreen>{children}</OwnScreen>
      }
    >
      {Object.entries(SCREENS).map(([name, options]) => (
        <Stack.Screen key={name} name={name} options={options} />
      ))}
    </PageStack>
  );
}
