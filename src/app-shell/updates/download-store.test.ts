import { SITE_ORIGIN } from '@/lib/config';
import { pause } from '@/lib/pause';
import { cacheFolder, fileSize, listFolder, writeFile } from '@/platform/files';

import { appUpdates } from '../../../backend/app-shell/app-updates';
import { startStandIn } from '../../../tests/support/unit-stand-in';
import type { Release } from './check-update';
import { useDownloadStore } from './download-store';

const FOLDER = `${cacheFolder}updates/`;

let standIn: Awaited<ReturnType<typeof startStandIn>>;
beforeAll(async () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.spyOn(console, 'error').mockReturnValue();
  standIn = await startStandIn({ appUpdates });
});
afterAll(() => standIn.stop());
// The store lives as long as the module, so without this the phase and error count of one test
// would reach the next. It also aborts a run that is still open.
beforeEach(() => useDownloadStore.getState().reset());

/**
 * One reference serves all tests, because `reset` merges the initial values into the state and
 * leaves the actions in place.
 */
const { start } = useDownloadStore.getState();
const downloads = () => standIn.log.calls.filter(({ path }) => path.startsWith('/downloads/'));

/** As the server describes it, under the address that this build knows. */
async function release(versionName: string, changes: Partial<Release> = {}): Promise<Release> {
  standIn.seeds.appUpdates?.({ versionName } as never);
  const body = JSON.stringify({ versionCode: 1 });
  const answer = await fetch(`${SITE_ORIGIN}/api/app/check-update`, { method: 'POST', body });
  const { latest } = (await answer.json()).data;
  return { ...latest, apkUrl: latest.apkUrl.replace(standIn.origin, SITE_ORIGIN), ...changes };
}

test('a checked file serves again, and only those of other versions go', async () => {
  writeFile(`${FOLDER}parvelo-1.0.0.apk`, 'old');
  writeFile(`${FOLDER}notes.txt`, 'kept');
  const latest = await release('1.1.0');
  // The first call sets the phase to "downloading" before it awaits anything, so the second finds
  // the store busy and returns at once.
  await Promise.all([start(latest), start(latest)]);
  expect(useDownloadStore.getState()).toMatchObject({ phase: 'ready', readyVersion: '1.1.0' });
  expect(listFolder(FOLDER).sort()).toEqual(['notes.txt', 'parvelo-1.1.0.apk']);

  // The digits of the checksum may be in either case. The request count stays at one because the
  // file on disk is used again.
  await start({ ...latest, apkMd5: latest.apkMd5?.toUpperCase() });
  expect(useDownloadStore.getState().phase).toBe('ready');
  expect(downloads()).toHaveLength(1);
});

test('a download that was given up does not disturb the next one', async () => {
  const [first, second] = [await release('2.0.0'), await release('2.1.0')];
  // The answer to the first download is held back so that it is still under way when `reset` and
  // the second `start` come. The second waits for the first to settle before it fetches anything.
  const hold = standIn.switches.arm('GET /downloads/2.0.0.apk', { hold: true });
  const givenUp = start(first);
  const phases = new Set<string>();
  // Subscribing after the first start keeps that run's "downloading" out of the record. A set
  // lists each phase once, in the order of its first appearance, so repeated progress reports do
  // not matter.
  const unsubscribe = useDownloadStore.subscribe(({ phase }) => phases.add(phase));
  useDownloadStore.getState().reset();
  const next = start(second);
  standIn.switches.release(hold);
  await Promise.all([givenUp, next]);
  unsubscribe();
  expect([...phases]).toEqual(['idle', 'downloading', 'verifying', 'ready']);
  expect(useDownloadStore.getState()).toMatchObject({
    phase: 'ready',
    errorCount: 0,
    readyVersion: '2.1.0',
    fileUri: `${FOLDER}parvelo-2.1.0.apk`,
  });
});

test('a download that was given up half-way goes on when it is wanted again', async () => {
  const latest = await release('2.1 beta');
  latest.apkUrl = decodeURI(latest.apkUrl ?? '');
  void start(latest);
  const hasBegun = () => fileSize(`${FOLDER}parvelo-2.1_beta.apk`) > 0;
  // Waits until some bytes are on disk, so that there is something to continue from. The check of
  // the phase ends the loop if the download fails or finishes first.
  while (useDownloadStore.getState().phase === 'downloading' && !hasBegun()) await pause(5);
  useDownloadStore.getState().reset();
  await start(latest);
  expect(useDownloadStore.getState().phase).toBe('ready');
});

test('a download that broke off goes on where it stopped, unless it is of another file', async () => {
  const latest = await release('2.2.0');
  const tries = async () => {
    const before = downloads().length;
    await start(latest);
    const [call] = downloads().slice(before);
    return [useDownloadStore.getState().phase, call?.status];
  };
  standIn.switches.arm('GET /downloads/2.2.0.apk', { loseAnswer: true });
  expect((await tries())[0]).toBe('error');
  // Status 206 is a partial answer: the second try asked only for the rest of the file.
  expect(await tries()).toEqual(['ready', 206]);

  // One byte more than the release has, so the file cannot be its beginning. The server answers
  // 416 to a range past the end, and the try after that fetches the whole file with 200.
  writeFile(`${FOLDER}parvelo-2.2.0.apk`, new Uint8Array((latest.apkSize ?? 0) + 1));
  expect(await tries()).toEqual(['error', 416]);
  expect(await tries()).toEqual(['ready', 200]);
});

test.each<[string, Partial<Release>]>([
  ['from nowhere', { apkUrl: null }],
  ['over an open road', { apkUrl: 'http://files.test/parvelo.apk' }],
  ['that nothing can be checked with', { apkMd5: null }],
  ['that is another', { apkMd5: '0'.repeat(32) }],
])('a file %s is not installed', async (_case, changes) => {
  await start(await release('3.0.0', changes));
  expect(useDownloadStore.getState()).toMatchObject({
    phase: 'error',
    errorCount: 1,
    fileUri: null,
  });
  expect(listFolder(FOLDER)).not.toContain('parvelo-3.0.0.apk');
});

// Slashes in the version become underscores, so "../../3.1.0" gives the plain file name
// "parvelo-.._.._3.1.0.apk" inside the folder.
test('the name of a version leads to no other folder', async () => {
  await start(await release('../../3.1.0'));
  expect(useDownloadStore.getState().fileUri).toBe(`${FOLDER}parvelo-.._.._3.1.0.apk`);
});
