import { storage } from '@/lib/storage';

import { loadBodyInfo, useBodyInfoStore } from './body-info-store';

test('the measurements outlive the app', () => {
  const shopper = { gender: 'male', height: 178, weight: 70 } as const;
  useBodyInfoStore.getState().setBodyInfo(shopper);
  expect(loadBodyInfo()).toEqual(shopper);
  useBodyInfoStore.getState().clearBodyInfo();
  expect(loadBodyInfo()).toBeNull();
});

test.each(['', '{half', 'null', '{}', '{"gender":"male","height":"178","weight":70}'])(
  'what makes no sense counts as nothing: %s',
  (text) => {
    storage.set('body-info', text);
    expect(loadBodyInfo()).toBeNull();
  },
);
