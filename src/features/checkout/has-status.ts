import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

const LOOK_UP_MS = 5000;

/** After a lost answer, the order itself tells whether the change was made. */
export async function hasStatus(orderId: string, status: string): Promise<boolean> {
  try {
    const answer = apiClient.get(apiPath`/orders/${orderId}`, { timeoutMs: LOOK_UP_MS });
    return (await readData(z.object({ status: z.string() }), answer)).status === status;
  } catch {
    return false;
  }
}
