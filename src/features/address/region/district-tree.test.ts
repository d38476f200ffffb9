import { queryClient } from '@/lib/query-client';
import { cacheStorage } from '@/lib/storage';

import { districts } from '../../../../backend/address/districts';
import { matchesRoute } from '../../../../backend/core/route-pattern';
import { startStandIn } from '../../../../tests/support/unit-stand-in';
import { districtLevel, prefetchAllDistricts } from './district-tree';

const TREE = 'GET /districts?tree=true';
/**
 * Counts the tree request as well: the first test expects 1 after the tree alone, the second 2
 * after the tree and one level.
 */
const LEVEL = 'GET /districts';
const ZHEJIANG = '330000';
const XIHU = '330106';

let backend: Awaited<ReturnType<typeof startStandIn>>;
const calls = (route: string) =>
  backend.log.calls.filter(({ method, path }) => matchesRoute(route, method, path)).length;

/** As a picker finds them that opens for the first time. */
async function names(parentAdcode?: string): Promise<string[]> {
  // Without this, the query client could answer from memory and hide whether the device storage
  // holds the level.
  queryClient.clear();
  return (await queryClient.fetchQuery(districtLevel(parentAdcode))).map(({ name }) => name);
}

beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  // Kept levels and the mark that all are cached would otherwise make the next prefetch skip its
  // request.
  cacheStorage.clearAll();
  backend = await startStandIn({ districts });
});
afterEach(() => {
  jest.restoreAllMocks();
  backend.stop();
});

test('one request brings the whole tree, also for whoever asks for a level meanwhile', async () => {
  const tree = prefetchAllDistricts();
  // The same promise comes back while a prefetch runs, so no second request starts.
  expect(prefetchAllDistricts()).toBe(tree);
  expect(await names(ZHEJIANG)).toContain('杭州市');
  await prefetchAllDistricts();
  expect(await names()).toContain('浙江省');
  expect(calls(LEVEL)).toBe(1);
});

test('what the tree does not hold is asked for once', async () => {
  await prefetchAllDistricts();
  expect(await names(XIHU)).toContain('转塘街道');
  // The second reading finds the level that the first one stored, so the count stays at 2.
  expect(await names(XIHU)).toContain('转塘街道');
  expect(calls(LEVEL)).toBe(2);
});

test('a tree that failed is left alone for half a minute, and levels come by themselves', async () => {
  const start = Date.now();
  const now = jest.spyOn(Date, 'now').mockReturnValue(start);
  backend.switches.arm(TREE, { status: 500 });
  await prefetchAllDistricts();
  expect(await names()).toContain('浙江省');
  // 10 seconds is within the pause of 30 and sends nothing; 31 seconds is past it and sends the
  // second tree request.
  now.mockReturnValue(start + 10_000);
  await prefetchAllDistricts();
  expect(calls(TREE)).toBe(1);
  now.mockReturnValue(start + 31_000);
  await prefetchAllDistricts();
  expect(calls(TREE)).toBe(2);
});

test('a full phone keeps none, and each picker asks for its own', async () => {
  // The tree cannot be stored, so the prefetch gives up without rejecting and the level is
  // requested directly.
  jest.spyOn(cacheStorage, 'set').mockImplementation(() => {
    throw new Error('No space left');
  });
  await prefetchAllDistricts();
  expect(await names(ZHEJIANG)).toContain('杭州市');
});
