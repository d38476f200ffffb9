import { z } from 'zod';

import { ApiError, readApiFailure } from '@/lib/api-errors';
import { mayHaveActed, shouldRetainAfterError } from '@/lib/idempotent-request';

import { done, readData, unlessRefused } from './read-data';
import { listOf } from './schema-parts';

const people = listOf(z.looseObject({ id: z.string(), age: z.number().catch(0) }));
const read = async (body: unknown) => readData(people, Promise.resolve(body));

beforeEach(() => jest.spyOn(console, 'warn').mockReturnValue());
afterEach(() => jest.restoreAllMocks());

test('a broken record costs itself, and what we do not know is kept', async () => {
  const data = [{ id: 'ada', age: 'old', pet: 'cat' }, { name: 'no id' }, null];
  await expect(read({ success: true, data })).resolves.toEqual([{ id: 'ada', age: 0, pet: 'cat' }]);
});

test.each([
  ['refusal', { success: false, error: { code: 'CLOSED', message: 'Closed today' } }],
  ['older refusal', { error: 'Closed today', code: 'CLOSED' }],
])('a %s inside a successful answer fails like any other', async (_case, body) => {
  const error = await read(body).catch((failure: unknown) => failure);
  expect(error).toBeInstanceOf(ApiError);
  expect(readApiFailure(error)).toMatchObject({ code: 'CLOSED', message: 'Closed today' });
  expect(shouldRetainAfterError(error)).toBe(false);
});

test.each([[[]], [null], [{ data: [] }], [{ success: true }], [{ success: true, data: {} }]])(
  'nobody can tell from %j what has happened',
  async (body) => {
    const error = await read(body).catch((failure: unknown) => failure);
    expect(readApiFailure(error)).toMatchObject({ code: 'INVALID_RESPONSE', message: null });
    expect(shouldRetainAfterError(error)).toBe(true);
  },
);

const refused = { success: false, error: { code: 'CLOSED' } };

test.each([
  [{ success: true }, 'succeeds', 'succeeds'],
  [refused, 'refused', 'refused'],
  [{ success: false }, 'unclear', 'refused'],
  [{}, 'unclear', 'succeeds'],
  [null, 'unclear', 'succeeds'],
])('the answer %j to a change: %s, or %s in the lenient form', async (body, strict, lenient) => {
  const outcomeOf = async (change: typeof done) => {
    const failure = await change(Promise.resolve(body)).catch((error: unknown) => error);
    if (!failure) return 'succeeds';
    return mayHaveActed(failure) ? 'unclear' : 'refused';
  };
  expect([await outcomeOf(done), await outcomeOf(unlessRefused)]).toEqual([strict, lenient]);
});
