import 'react-native-gesture-handler/jestSetup';

import '../../src/components/ui/kit-setup';

import { configure, render } from '@testing-library/react-native';
import { ExpoRoot, Slot } from 'expo-router';
import { inMemoryContext } from 'expo-router/build/testing-library/context-stubs';
import type { ReactElement } from 'react';

import { AlertDialogHost } from '../../src/components/ui/alert-dialog';
import { DesignProviders, OverlayLayers } from '../../src/components/ui/design-providers';
import { ToastHost } from '../../src/components/ui/toast';
import { changeLocale, type SupportedLocale } from '../../src/lib/i18n/i18n';
import { DataProviders } from './data-providers';

// A busy machine is no reason to fail.
configure({ asyncUtilTimeout: 15_000 });

const Layout = () => (
  <DataProviders>
    <DesignProviders>
      <OverlayLayers>
        <Slot />
        <ToastHost />
        <AlertDialogHost />
      </OverlayLayers>
    </DesignProviders>
  </DataProviders>
);

type Place = {
  /** The screen's file below `routes/`, if it reads parameters: "topic/[id]". */
  route?: string;
  /** Where the app opens: "/topic/koi?from=home". */
  path?: string;
  locale?: SupportedLocale;
};

/**
 * Draws a screen or a part of one with everything around it that the app gives it. Any other path
 * leads to an empty screen.
 */
export function renderScreen(
  screen: ReactElement,
  { route = 'index', path = '/', locale = 'en' }: Place = {},
) {
  changeLocale(locale);
  const routes = { _layout: Layout, [route]: () => screen, '[...elsewhere]': () => null };
  return render(<ExpoRoot context={inMemoryContext(routes)} location={path} />);
}
