import { z } from 'zod';

import { getLogger } from '@/lib/logger';

const logger = getLogger('NETWORK');

/** A broken entry costs itself, not the list that it came in. */
export function listOf<Item extends z.ZodType>(item: Item) {
  return z.array(z.unknown()).transform((entries) =>
    entries.flatMap((entry): z.output<Item>[] => {
      const result = item.safeParse(entry);
      if (result.success) return [result.data];
      logger.warn('Left out a broken record', { issues: result.error.issues });
      return [];
    }),
  );
}

export const text = z.string().nullish();
export const count = z.number().min(0).catch(0);

/** Pages that are followed by a cursor. A missing one ends the list. */
export const pageOf = <Item extends z.ZodType>(item: Item) =>
  z.looseObject({ items: listOf(item), nextCursor: text });

/** Pages that are numbered from 1. */
export const numberedPageOf = <Item extends z.ZodType>(item: Item) =>
  z.object({ items: listOf(item), page: z.number(), pageSize: z.number(), total: z.number() });
