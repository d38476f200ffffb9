import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { listOf } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';
import { queryClient } from '@/lib/query-client';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { getCached, setCache } from '@/lib/storage';

const districtSchema = z.looseObject({ adcode: z.string(), name: z.string() });
export type District = z.infer<typeof districtSchema>;

const branchSchema = districtSchema.extend({ children: z.array(z.unknown()).nullish() });
type Branch = z.infer<typeof branchSchema>;
const branches = listOf(branchSchema);

export const districtKeys = {
  all: ['districts'],
  list: (parentAdcode = 'root') => ['districts', 'list', parentAdcode],
} as const;

const WEEK_MS = 604_800_000;
const RETRY_PAUSE_MS = 30_000;
const ALL_CACHED = 'districts:__all_cached__';

const logger = getLogger('QUERY');

// Each level is an entry of its own, so that a picker reads no more than it shows.
const cacheKey = (parentAdcode = 'root') => `districts:${parentAdcode}`;
const readLevel = (parentAdcode?: string) => getCached<District[]>(cacheKey(parentAdcode));

const levelOf = (divisions: Branch[]) =>
  divisions.map(({ children: _below, ...district }): District => district);
const keepLevel = (level: District[], parentAdcode?: string) =>
  setCache(cacheKey(parentAdcode), level, WEEK_MS);

async function keepTree(divisions: Branch[], parentAdcode?: string): Promise<void> {
  const level = levelOf(divisions);
  if (!keepLevel(level, parentAdcode)) throw new Error('There is no room for the districts');
  const queryKey = districtKeys.list(parentAdcode);
  // Only for a picker that is open: the others read what is kept here.
  if (queryClient.getQueryState(queryKey)) queryClient.setQueryData(queryKey, level);
  for (const { adcode, children } of divisions) {
    if (children?.length) await keepTree(branches.parse(children), adcode);
    // One province after the other, because the app is still starting.
    if (!parentAdcode) await pause();
  }
}

let running: Promise<void> | null = null;
let failedAt: number | null = null;

/** Keeps all districts on the device, so that the pickers open at once. Never rejects. */
export function prefetchAllDistricts(): Promise<void> {
  if (getCached(ALL_CACHED)) {
    logger.debug('All districts already cached, skipping prefetch');
    return Promise.resolve();
  }
  if (running) return running;
  if (isWithin(failedAt, RETRY_PAUSE_MS)) return Promise.resolve();
  running = prefetch().finally(() => (running = null));
  return running;
}

async function prefetch(): Promise<void> {
  logger.info('Prefetching districts (tree, depth=3)...');
  try {
    await keepTree(await requestDistricts({ tree: 'true', depth: '3' }));
    setCache(ALL_CACHED, true, WEEK_MS);
    failedAt = null;
    logger.info('Districts prefetched and cached');
  } catch (error) {
    failedAt = steadyNow();
    logger.warn('Failed to prefetch districts, will fallback to lazy loading', error);
  }
}

async function requestDistricts(params: Record<string, string>) {
  const found = await readData(branches, apiClient.get('/districts', { params }));
  // An empty list must not be kept for a week: there would be no province to choose.
  if (found.length === 0 && !params.parentAdcode) throw new Error('No provinces');
  return found;
}

async function fetchDistricts(parentAdcode?: string): Promise<District[]> {
  const cached = readLevel(parentAdcode);
  if (cached) return cached;
  await running;
  const arrived = readLevel(parentAdcode);
  if (arrived) return arrived;
  logger.debug('Cache miss, fallback to lazy fetch', { parentAdcode });
  const level = levelOf(await requestDistricts(parentAdcode ? { parentAdcode } : {}));
  keepLevel(level, parentAdcode);
  return level;
}

/** The districts directly below one, or the provinces. */
export const districtLevel = (parentAdcode?: string) =>
  queryOptions({
    queryKey: districtKeys.list(parentAdcode),
    queryFn: () => fetchDistricts(parentAdcode),
    // What is on the device shows at once, not one frame later.
    initialData: () => readLevel(parentAdcode) ?? undefined,
    staleTime: WEEK_MS,
    gcTime: WEEK_MS,
    // Without a network, most levels are on the device.
    networkMode: 'offlineFirst',
  });
export const useDistricts = (parentAdcode?: string, enabled = true) =>
  useQuery({ ...districtLevel(parentAdcode), enabled });
