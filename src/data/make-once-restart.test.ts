import { waitFor } from '@testing-library/react-native';

import * as storage from '@/lib/storage';

/** The app as it starts: only what the phone keeps is still there. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/lib/storage', () => storage);
  return jest.requireActual<typeof import('./make-once')>('./make-once');
}

beforeEach(() => storage.cacheStorage.clearAll());
afterEach(() => jest.restoreAllMocks());

test.each([0, 6000, 7_200_000])(
  'money on its way is not sent again after a restart, with the clock %i ms back',
  async (ms) => {
    const send = jest.fn(async () => ({ id: 'next' }));
    send.mockReturnValueOnce(new Promise(() => {}));
    const place = { queryKey: ['paid'], queryFn: async (): Promise<{ id: string }[]> => [] };
    const press = () =>
      startApp().makeOnce({ subject: ms, isMoney: true, send, place, alike: (all) => all });
    void press();
    await waitFor(() => expect(send).toHaveBeenCalled());
    const before = Date.now() - ms;
    const now = jest.spyOn(Date, 'now').mockReturnValue(before);
    for (const later of [0, 100_000]) {
      now.mockReturnValue(before + later);
      await expect(press()).rejects.toThrow('still be at work');
    }
    now.mockReturnValue(before + 160_000);
    expect(await press()).toEqual({ id: 'next' });
  },
);
