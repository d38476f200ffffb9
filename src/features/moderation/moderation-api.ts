import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { FEATURES } from '@/lib/feature-switches';

export const moderationKeys = {
  all: ['moderation'] as const,
  blocks: () => [...moderationKeys.all, 'blocks'] as const,
};

// Without the server, a block holds on this phone only.

export async function sendBlock(userId: string): Promise<void> {
  if (!FEATURES.moderationApiEnabled) return;
  await readData(z.unknown(), apiClient.post('/moderation/blocks', { body: { userId } }));
}

export async function sendUnblock(userId: string): Promise<void> {
  if (!FEATURES.moderationApiEnabled) return;
  await readData(z.unknown(), apiClient.delete(apiPath`/moderation/blocks/${userId}`));
}
