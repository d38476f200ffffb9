import { act, renderHook } from '@testing-library/react-native';

import { queryClient } from '@/lib/query-client';
import { storage } from '@/lib/storage';

import { DataProviders } from '../../../tests/support/data-providers';
import { useAppUpdateGate } from './app-update-gate';
import { appUpdateKeys } from './check-update';

test('an offer can be put off where the phone has no room to note it', async () => {
  globalThis.requestIdleCallback ??= () => 0;
  globalThis.cancelIdleCallback ??= () => {};
  const latest = { versionName: '2.0.0', releaseNotes: '' };
  const offer = { hasUpdate: true, forceUpdate: false, latest };
  queryClient.setQueryData(appUpdateKeys.check(), offer);
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.spyOn(storage, 'set').mockImplementation(() => {
    throw new Error('No space left');
  });

  const { result } = await renderHook(useAppUpdateGate, { wrapper: DataProviders });
  expect(result.current.state.mode).toBe('soft');
  await act(async () => result.current.dismissSoft());
  expect(result.current.state.mode).toBe('none');
});
