import { createApplicationSubmitter } from './application-submitter';
import { AfterSalesError } from './errors';
import { createPendingApplicationStore } from './pending-applications';
import type { ApplicationBody } from './schema';

const BODY: ApplicationBody = {
  reasonCode: 'DAMAGED',
  // Long enough for several pieces in the storage.
  description: 'A seam is open 🧵 '.repeat(30),
  imageAssetIds: [],
};
const ME = ['u1', 'o1'] as const;

/** It has one open application for each order, and knows again what comes twice. */
function createServer(answers: Answer[]) {
  const filed: string[] = [];
  const seen: string[] = [];
  const send = async (_user: string, _order: string, _body: ApplicationBody, key: string) => {
    seen.push(key);
    const answer = answers.shift() ?? 'accepted';
    if (answer instanceof AfterSalesError) throw answer;
    const existing = filed.length > 0;
    if (!existing) filed.push(key);
    if (answer === 'lost') throw new AfterSalesError('NETWORK_ERROR');
    return { id: 'a1', status: 'PENDING_HANDLING', approvalMode: 'MANUAL', version: 1, existing };
  };
  return { filed, seen, send };
}
type Answer = 'accepted' | 'lost' | AfterSalesError;

type Death = { at: number; isDone: boolean };

/** The app, from its start to its end: at one of its steps it is killed, before or after it is done. */
function startApp(
  disk: Map<string, string>,
  server: ReturnType<typeof createServer>,
  death?: Death,
) {
  let steps = 0;
  let end!: () => void;
  const ended = new Promise<void>((resolve) => (end = resolve));
  const step = async <Result>(act: () => Result | Promise<Result>): Promise<Result> => {
    steps += 1;
    if (!death || steps < death.at) return act();
    if (steps === death.at && death.isDone) await Promise.resolve(act()).catch(() => {});
    end();
    return new Promise(() => {});
  };
  const store = createPendingApplicationStore({
    getItemAsync: (key) => step(() => disk.get(key) ?? null),
    setItemAsync: (key, value) => step(() => void disk.set(key, value)),
    deleteItemAsync: (key) => step(() => void disk.delete(key)),
  });
  const submit = createApplicationSubmitter({
    store,
    assertUser: () => {},
    send: (...call) => step(() => server.send(...call)),
    reconcile: async () => {},
  });
  return { store, submit, ended, stepsTaken: () => steps };
}

/** Somebody who does what the screens offer until the request is there. */
async function persist({ store, submit }: ReturnType<typeof startApp>, filed: string[]) {
  for (;;) {
    const kept = await store.read(...ME);
    if (!kept && filed.length > 0) return;
    await submit(...ME, kept ? undefined : BODY).catch(() => {});
  }
}

const refusal = (status: number, code = `HTTP_${status}`) => new AfterSalesError(code, status);
const ANSWERS: Answer[] = [
  'accepted',
  'lost',
  ...[400, 401, 403, 404, 409, 413, 422, 429, 503].map((status) => refusal(status)),
  refusal(409, 'INVALID_STATE'),
  new AfterSalesError('INVALID_RESPONSE'),
];

test('killed anywhere, and with any answers, there is one application in the end', async () => {
  const wrong: unknown[] = [];
  let cases = 0;
  for (const answers of ANSWERS.flatMap((one) => ANSWERS.map((other) => [one, other]))) {
    for (const isDone of [true, false]) {
      for (let at = 1, isKilled = true; isKilled; at += 1) {
        const disk = new Map<string, string>();
        const server = createServer([...answers]);
        const first = startApp(disk, server, { at, isDone });
        await Promise.race([persist(first, server.filed), first.ended]);
        isKilled = first.stepsTaken() >= at;
        // Once more in the next start, at another place each time.
        const second = startApp(disk, server, { at: 1 + ((at * 7) % 11), isDone });
        await Promise.race([persist(second, server.filed), second.ended]);
        await persist(startApp(disk, server), server.filed);
        cases += 1;
        if (server.filed.length !== 1) wrong.push({ answers, at, isDone, filed: server.filed });
      }
    }
  }
  expect(wrong).toEqual([]);
  expect(cases).toBeGreaterThan(2000);
});

test('after a lost answer, the same application goes out under the same key', async () => {
  const server = createServer(['lost']);
  const disk = new Map<string, string>();
  const { submit, store } = startApp(disk, server);
  await expect(submit(...ME, BODY)).rejects.toMatchObject({ code: 'NETWORK_ERROR' });
  const other = { ...BODY, description: 'Something else' };
  await expect(submit(...ME, other)).rejects.toMatchObject({ code: 'PENDING_CONFIRMATION' });
  expect((await store.read(...ME))?.body).toEqual(BODY);

  const again = startApp(disk, server).submit;
  await expect(Promise.all([again(...ME), again(...ME)])).resolves.toHaveLength(2);
  expect(server.seen).toEqual([server.seen[0], server.seen[0]]);
  expect(disk.size).toBe(0);
  await expect(again(...ME)).rejects.toMatchObject({ code: 'NO_PENDING_APPLICATION' });
});

test.each([
  [422, 'kept', 'lost'],
  [400, 'gone', 'lost'],
  [422, 'gone', null],
  [429, 'kept', null],
] as const)('after a refusal with %i the entry is %s, after %j', async (status, fate, before) => {
  const server = createServer([...(before ? [before] : []), refusal(status)]);
  const { submit, store } = startApp(new Map(), server);
  if (before) await submit(...ME, BODY).catch(() => {});
  await expect(submit(...ME, BODY)).rejects.toMatchObject({ status });
  expect((await store.read(...ME)) ? 'kept' : 'gone').toBe(fate);
});

test.each([
  ['a piece is missing', (disk: Map<string, string>) => disk.delete([...disk.keys()][0]!)],
  ['the entry names no piece', (disk) => disk.set('after-sales.75-31.6f-31', '{"chunks":0}')],
  ['it is no JSON', (disk) => disk.set('after-sales.75-31.6f-31', '{')],
] as [string, (disk: Map<string, string>) => unknown][])(
  'a damaged entry is an error, not an empty one: %s',
  async (_case, damage) => {
    const disk = new Map<string, string>();
    const { submit, store } = startApp(disk, createServer(['lost']));
    await submit(...ME, BODY).catch(() => {});
    damage(disk);
    await expect(store.read(...ME)).rejects.toMatchObject({ code: 'STORAGE_UNAVAILABLE' });
  },
);
