import { act, screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { appImages } from '../../backend/app-shell/app-images';
import { galleryFeed } from '../../backend/gallery/feed';
import { inbox } from '../../backend/notifications/inbox';
import { startApp } from '../../tests/support/unit-phone';
import { startStandIn } from '../../tests/support/unit-stand-in';
import { acceptPrivacyConsent } from '../lib/privacy-consent';
import { rootStack } from '../navigation/top-screen';

// A browser has no such links: there, each address is a start of its own.
test('on Android, a link from outside changes nothing on the page in front', async () => {
  acceptPrivacyConsent();
  const backend = await startStandIn({ appImages, galleryFeed, inbox });
  const listen = jest.spyOn(Linking, 'addEventListener');
  await startApp();
  await screen.findByRole('tab', { name: '消息' });

  const INVITATION = 'settings/invite-code';
  const steps = [
    ['parvelo://settings/invite-code?code=A', ['(tabs)', INVITATION]],
    ['parvelo://settings/invite-code?code=A', ['(tabs)', INVITATION]],
    ['parvelo://settings/invite-code?code=B', ['(tabs)', INVITATION, INVITATION]],
    // A guest signs in first, above the tabs.
    ['parvelo://messages', ['(tabs)', '(auth)']],
  ] as const;
  for (const [url, screens] of steps) {
    await act(async () => {
      for (const [name, listener] of listen.mock.calls) if (name === 'url') listener({ url });
    });
    await waitFor(() => expect(rootStack()?.routes.map(({ name }) => name)).toEqual(screens));
  }
  backend.stop();
});
