import { storage } from '@/lib/storage';

import { pushService } from '../../../../tests/support/native-push';
import { syncMarketingTagToSdk, useMarketingPrefStore } from './marketing-preference-store';

const { setEnabled } = useMarketingPrefStore.getState();
const state = () => ({
  shown: useMarketingPrefStore.getState().enabled,
  stored: storage.getString('push.marketing-pref'),
  tags: [...pushService.tags],
});

beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
});

test('a new phone gets news of campaigns, until the user says no', async () => {
  await syncMarketingTagToSdk();
  expect(state()).toEqual({ shown: true, stored: undefined, tags: ['pref:marketing'] });
  await setEnabled(false);
  expect(state()).toEqual({ shown: false, stored: 'false', tags: [] });
});

test('a change that fails is taken back', async () => {
  pushService.fate = () => 'unreachable';
  await expect(setEnabled(true)).rejects.toThrow();
  expect(state()).toEqual({ shown: false, stored: 'false', tags: [] });
});

test('of quick changes the last one counts, though the first takes longest and fails', async () => {
  const fates = ['unreachable', 'done', 'done'] as const;
  const delays = [50, 0, 0];
  let calls = 0;
  pushService.fate = () => fates[calls++] ?? 'done';
  pushService.delay = () => delays[calls - 1] ?? 0;
  await Promise.all([setEnabled(true), setEnabled(false), setEnabled(true)]);
  expect(state()).toEqual({ shown: true, stored: 'true', tags: ['pref:marketing'] });
});

test('a call that never gets an answer does not hold up the next one for ever', async () => {
  jest.useFakeTimers();
  pushService.fate = () => 'done';
  pushService.delay = () => 0;
  pushService.connection = new Promise(() => {});
  void setEnabled(false);
  await jest.advanceTimersByTimeAsync(0);
  pushService.connection = Promise.resolve();
  void setEnabled(true);
  void setEnabled(false);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(state()).toEqual({ shown: false, stored: 'false', tags: [] });
  jest.useRealTimers();
});
