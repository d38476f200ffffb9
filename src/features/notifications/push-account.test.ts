import { pushService } from '../../../tests/support/native-push';

import { seededRandom } from '../../../backend/art/random';
import { syncBinding } from './push-account';

/** All calls of the service end within one turn of the event loop. */
const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
});

test('after any series of sign-ins and failures, the notices go to who is signed in', async () => {
  const random = seededRandom('push');
  const users = ['linxi', 'aju', null];
  for (let round = 0; round < 300; round += 1) {
    pushService.delay = () => random.pick([0, 1, 5, 20]);
    pushService.fate = () =>
      random.pick(['done', 'done', 'refused', 'unreachable', 'lost answer'] as const);
    let user: string | null = null;
    for (let change = 0; change < 5; change += 1) {
      user = random.pick(users);
      void syncBinding(user);
      if (random.pick([true, false])) await settle();
    }
    await settle();
    // The service works again, and the user comes back to the app.
    pushService.fate = () => 'done';
    await syncBinding(user);
    expect([round, pushService.account]).toEqual([round, user]);
  }
});

test('a service that never answers holds up nobody, and its late word is not the last', async () => {
  jest.useFakeTimers();
  let connect = () => {};
  pushService.connection = new Promise((resolve) => (connect = resolve));
  const first = syncBinding('aju');
  await jest.advanceTimersByTimeAsync(60_000);
  await first;
  pushService.connection = Promise.resolve();
  await syncBinding('linxi');
  expect(pushService.account).toBe('linxi');
  connect();
  await jest.advanceTimersByTimeAsync(0);
  expect(pushService.account).toBe('linxi');
  jest.useRealTimers();
});
