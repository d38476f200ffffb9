import { router } from 'expo-router';

import { toRouterHref } from './app-links';
import { mayBindByItself, openChosenLink, openLink } from './open-link';

const invitation = toRouterHref({ type: 'invite', code: 'AB12' });

beforeEach(() => {
  jest.spyOn(router, 'push').mockReturnValue();
});

test('an invitation that the user chose binds by itself, once', () => {
  openChosenLink(invitation);
  expect(mayBindByItself('AB12')).toBe(true);
  expect(mayBindByItself('AB12')).toBe(false);
});

test.each([
  ['was opened by somebody else', () => openLink(invitation)],
  ['has another code', () => openChosenLink(toRouterHref({ type: 'invite', code: 'ab12' }))],
  [
    'was left for another link',
    () => {
      openChosenLink(invitation);
      openChosenLink(toRouterHref({ type: 'product', id: '42' }));
    },
  ],
])('an invitation that %s waits for a press', (_case, open) => {
  open();
  expect(mayBindByItself('AB12')).toBe(false);
});
