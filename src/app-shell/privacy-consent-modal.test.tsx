import { screen, userEvent } from '@testing-library/react-native';

import { hasPrivacyConsent } from '@/lib/privacy-consent';

import { renderScreen } from '../../tests/support/render-screen';
import { PrivacyConsentModal } from './privacy-consent-modal';

test.each(['Agree', 'Disagree'])('in the preview, "%s" only closes it', async (answer) => {
  const onPreviewClose = jest.fn();
  await renderScreen(<PrivacyConsentModal preview onPreviewClose={onPreviewClose} />);
  await userEvent.setup().press(await screen.findByRole('button', { name: answer }));
  expect(onPreviewClose).toHaveBeenCalledTimes(1);
  expect(hasPrivacyConsent()).toBe(false);
});
