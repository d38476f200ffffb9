import 'react-native-gesture-handler/jestSetup';

import { I18nProvider } from '@lingui/react';
import { render, screen, userEvent } from '@testing-library/react-native';
import { ExpoRoot } from 'expo-router';

import { DesignProviders, OverlayLayers } from '@/components/ui/design-providers';
import { i18n, initI18n } from '@/lib/i18n/i18n';

import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { PrivacyConsentModal } from './privacy-consent-modal';

test.each(['同意', '不同意'])('in the preview, "%s" only closes it', async (answer) => {
  initI18n();
  const onPreviewClose = jest.fn();
  const Screen = () => (
    <I18nProvider i18n={i18n}>
      <DesignProviders>
        <OverlayLayers>
          <PrivacyConsentModal preview onPreviewClose={onPreviewClose} />
        </OverlayLayers>
      </DesignProviders>
    </I18nProvider>
  );
  const screens = Object.assign(() => ({ default: Screen }), {
    keys: () => ['./index.tsx'],
    resolve: (path: string) => path,
    id: 'screens',
  });
  await render(<ExpoRoot context={screens} location="/" />);
  await userEvent.setup().press(await screen.findByRole('button', { name: answer }));
  expect(onPreviewClose).toHaveBeenCalledTimes(1);
  expect(hasPrivacyConsent()).toBe(false);
});
