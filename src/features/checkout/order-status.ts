import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

const LOOK_UP_MS = 5000;

/**
 * After a lost answer, the order itself tells whether the change was made. Null when it cannot be
 * read.
 */
export async function readOrderStatus(orderId: string): Promise<string | null> {
  try {
    const answer = apiClient.get(apiPath`/orders/${orderId}`, { timeoutMs: LOOK_UP_MS });
    return (await readData(z.object({ status: z.string() }), answer)).status;
  } catch {
    return null;
  }
}
