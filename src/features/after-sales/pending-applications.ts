import { z } from 'zod';

import { secureStorage } from '@/platform/secure-storage';

import { AfterSalesError } from './errors';
import { idSegment } from './identity';
import { applicationBodySchema } from './schema';

/** Android keeps only short texts encrypted. */
const CHUNK_LENGTH = 400;
const MOST_CHUNKS = 100;

const recordSchema = z.strictObject({
  userId: z.string(),
  orderId: z.string(),
  /** Tells the server that two submissions are the same application. */
  key: z.uuid(),
  body: applicationBodySchema,
});
/** An application that may have reached the server, or not. */
export type PendingApplication = z.infer<typeof recordSchema>;

const indexSchema = z.object({ key: z.uuid(), chunks: z.int().min(1).max(MOST_CHUNKS) });

type Storage = {
  getItemAsync: (key: string) => Promise<string | null>;
  setItemAsync: (key: string, value: string) => Promise<void>;
  deleteItemAsync: (key: string) => Promise<void>;
};

const scopeOf = (userId: string, orderId: string) =>
  `after-sales.${idSegment(userId)}.${idSegment(orderId)}`;

const chunkKeys = (scope: string, { key, chunks }: z.infer<typeof indexSchema>) =>
  Array.from({ length: chunks }, (_each, index) => `${scope}.${key}.${index}`);

function chunksOf(text: string): string[] {
  const letters = [...text];
  const count = Math.ceil(letters.length / CHUNK_LENGTH);
  return Array.from({ length: count }, (_each, index) =>
    letters.slice(index * CHUNK_LENGTH, (index + 1) * CHUNK_LENGTH).join(''),
  );
}

async function orUnavailable<Result>(work: () => Promise<Result>): Promise<Result> {
  try {
    return await work();
  } catch {
    throw new AfterSalesError('STORAGE_UNAVAILABLE');
  }
}

/**
 * Keeps one application for each user and order, in pieces. The entry that names the pieces is the
 * last to be written and the first to go, so an interrupted change leaves no application at all.
 */
export function createPendingApplicationStore(storage: Storage) {
  const last = new Map<string, Promise<unknown>>();

  /** Work on one entry waits for the work before it: half an entry would count as a broken one. */
  function afterOthers<Result>(scope: string, work: () => Promise<Result>): Promise<Result> {
    const run = (last.get(scope) ?? Promise.resolve()).then(work, work);
    last.set(scope, run);
    const forget = () => {
      if (last.get(scope) === run) last.delete(scope);
    };
    run.then(forget, forget);
    return run;
  }

  const readIndex = async (scope: string) => {
    const text = await storage.getItemAsync(scope);
    return text ? indexSchema.parse(JSON.parse(text)) : null;
  };

  const readRecord = (userId: string, orderId: string): Promise<PendingApplication | null> =>
    orUnavailable(async () => {
      const scope = scopeOf(userId, orderId);
      const index = await readIndex(scope);
      if (!index) return null;
      const chunks = await Promise.all(chunkKeys(scope, index).map(storage.getItemAsync));
      if (chunks.some((chunk) => chunk === null)) throw new Error('A piece is missing');
      const record = recordSchema.parse(JSON.parse(chunks.join('')));
      const isOurs = record.userId === userId && record.orderId === orderId;
      if (!isOurs || record.key !== index.key) throw new Error('It belongs to another one');
      return record;
    });

  return {
    read: (userId: string, orderId: string) =>
      afterOthers(scopeOf(userId, orderId), () => readRecord(userId, orderId)),

    async save(application: PendingApplication): Promise<void> {
      const record = recordSchema.parse(application);
      const { userId, orderId, key } = record;
      const scope = scopeOf(userId, orderId);
      const chunks = chunksOf(JSON.stringify(record));
      const index = { key, chunks: chunks.length };
      // Reading refuses more pieces than this, and an entry that cannot be read blocks the order
      // for good.
      if (chunks.length > MOST_CHUNKS) throw new AfterSalesError('STORAGE_UNAVAILABLE');
      await afterOthers(scope, () =>
        orUnavailable(async () => {
          for (const [position, name] of chunkKeys(scope, index).entries()) {
            await storage.setItemAsync(name, chunks[position]!);
          }
          await storage.setItemAsync(scope, JSON.stringify(index));
        }),
      );
    },

    /** Leaves a newer application alone. */
    async clear({ userId, orderId, key }: PendingApplication): Promise<void> {
      const scope = scopeOf(userId, orderId);
      await afterOthers(scope, async () => {
        const record = await readRecord(userId, orderId);
        if (record?.key !== key) return;
        const index = await readIndex(scope);
        if (!index) return;
        await storage.deleteItemAsync(scope);
        await Promise.all(chunkKeys(scope, index).map(storage.deleteItemAsync));
      });
    },
  };
}

export type PendingApplicationStore = ReturnType<typeof createPendingApplicationStore>;

export const pendingApplications = createPendingApplicationStore(secureStorage);
