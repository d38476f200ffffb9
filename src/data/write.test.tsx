import { act, waitFor } from '@testing-library/react-native';

import { ApiError } from '@/lib/api-errors';
import { getLogger } from '@/lib/logger';

import { runGallery } from '../../tests/support/unit-gallery';
import { setSignInOpener } from './session';
import { useWrite } from './write';

const app = runGallery();

test('a failed write is logged once, in its own words and with what it was for', async () => {
  const log = jest.spyOn(console, 'error').mockReturnValue();
  const { result } = await app.mount(() =>
    useWrite({
      repeatable: false,
      failureLog: 'Cancel order failed',
      logDetails: (orderId: string) => ({ orderId }),
      logTo: getLogger('ORDERS').error,
      send: () => Promise.reject(new ApiError(409, 'too late')),
    }),
  );
  await act(async () => result.current.mutate('a7'));
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(log.mock.calls).toEqual([
    [expect.stringMatching(/ORDERS +Cancel order failed .*"orderId":"a7".*"status":409/)],
  ]);
});

test.each([
  ['opens sign-in', {}, async () => {}, 1],
  ['stays where its screen says it', { opensSignIn: false }, async () => {}, 0],
  ['bothers nobody who signs out meanwhile', {}, () => app.signOut(), 0],
  ['bothers nobody who signs in meanwhile', {}, () => app.signInAs('shuyao'), 0],
] as const)('a write whose session has ended %s', async (_case, how, meanwhile, times) => {
  await app.signInAs('linxi');
  const openSignIn = jest.fn();
  setSignInOpener(openSignIn);
  let refuse = () => {};
  const refusal = new Promise<void>((_resolve, reject) => {
    refuse = () => reject(new ApiError(401, ''));
  });
  const { result } = await app.mount(() =>
    useWrite({
      repeatable: 'change',
      ...how,
      send: () => refusal,
      // What it would read again does not come, and the caller is not to wait for it.
      onError: () => new Promise(() => {}),
    }),
  );
  await act(async () => result.current.mutate());
  await act(meanwhile as () => Promise<void>);
  await act(async () => refuse());
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(openSignIn).toHaveBeenCalledTimes(times);
});
