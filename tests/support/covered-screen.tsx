import 'react-native-gesture-handler/jestSetup';

import { act, render } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Screen } from 'react-native-screens';

import { DataProviders } from './data-providers';

/** Draws a screen that freezes while others cover it, as those of the app do on a phone. */
export async function renderCoverable(content: ReactElement) {
  const screen = (isCovered: boolean) => (
    <Screen freezeOnBlur activityState={isCovered ? 0 : 2}>
      {content}
    </Screen>
  );
  const settle = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 10)));
  const { rerender } = await render(screen(false), { wrapper: DataProviders });
  await settle();
  return {
    coverAndShow: async () => {
      for (const isCovered of [true, false]) {
        await rerender(screen(isCovered));
        await settle();
      }
    },
  };
}
