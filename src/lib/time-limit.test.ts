import { settleWithin } from './time-limit';

test.each([
  ['ends', () => Promise.resolve()],
  ['fails', () => Promise.reject(new Error())],
  ['never ends', () => new Promise(() => {})],
])('the wait is over when the promise %s', async (_case, start) => {
  await expect(settleWithin(20, start())).resolves.toBeUndefined();
});
