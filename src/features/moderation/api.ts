import { z } from 'zod';

import { readData } from '@/data/read-data';
import { listOf, text } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { readDate } from '@/lib/dates';
import { FEATURES } from '@/lib/feature-switches';
import { getLogger } from '@/lib/logger';

import { type BlockRecord, useModerationStore } from './moderation-store';
import type { ReportInput } from './schema';

export const moderationKeys = {
  all: ['moderation'] as const,
  /** The query adds the viewer's id. */
  blocks: () => [...moderationKeys.all, 'blocks'] as const,
};

const logger = getLogger('MODERATION');

/** Throws also for an answer of success that says no, which no failed call announces. */
async function sendOrWarn(name: string, details: object, call: Promise<unknown>): Promise<void> {
  const body = (await call) as { success?: unknown } | null;
  if (body?.success !== true) logger.warn(`${name} remote returned success=false`, details);
  await readData(z.unknown(), call);
}

// Without the server, a block holds on this phone only, and a report waits for it.

export async function blockUserGateway(userId: string): Promise<void> {
  if (!FEATURES.moderationApiEnabled) return;
  const call = apiClient.post('/moderation/blocks', { body: { userId } });
  await sendOrWarn('blockUser', { userId }, call);
}

export async function unblockUserGateway(userId: string): Promise<void> {
  if (!FEATURES.moderationApiEnabled) return;
  const call = apiClient.delete(apiPath`/moderation/blocks/${userId}`);
  await sendOrWarn('unblockUser', { userId }, call);
}

const makeClientId = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}`;

/** A report that is sent again names the id of its first attempt. */
export async function submitReportGateway(
  report: ReportInput,
  clientId = makeClientId(),
): Promise<void> {
  const details = { clientId, targetType: report.targetType };
  if (!FEATURES.moderationApiEnabled) {
    useModerationStore.getState().enqueueReport({ ...report, clientId, queuedAt: Date.now() });
    logger.debug('Report queued locally', details);
    return;
  }
  const call = apiClient.post('/moderation/reports', { body: { ...report, clientId } });
  await sendOrWarn('submitReport', details, call);
}

const blockList = listOf(
  z.object({
    userId: z.string(),
    name: z.string().catch(''),
    avatar: text,
    blockedAt: z.union([z.string(), z.number()]).nullish(),
  }),
);

export async function fetchBlocks(): Promise<BlockRecord[]> {
  const blocks = await readData(blockList, apiClient.get('/moderation/blocks'));
  return blocks.map(({ userId, name, avatar, blockedAt }) => ({
    userId,
    name,
    ...(avatar && { avatar }),
    blockedAt: readDate(blockedAt)?.getTime() ?? 0,
  }));
}
