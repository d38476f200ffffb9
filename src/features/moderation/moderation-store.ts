import { z } from 'zod';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';

import { listOf } from '@/data/schema-parts';
import { persistFields } from '@/lib/persisted-store';

import { reportInputSchema } from './schema';

const blockSchema = z.object({
  userId: z.string(),
  name: z.string(),
  avatar: z.string().optional(),
  blockedAt: z.number(),
  /** Who has blocked them. */
  ownerId: z.string().optional(),
});
export type BlockRecord = z.infer<typeof blockSchema>;

const pendingReportSchema = reportInputSchema.extend({
  /** Stays the same in every attempt, so that the server can tell a repeat. */
  clientId: z.string(),
  queuedAt: z.number(),
});
export type PendingReport = z.infer<typeof pendingReportSchema>;

type ModerationStore = {
  /** By the ids of the people. */
  blocks: Record<string, BlockRecord>;
  /** Written while the server took none; the oldest first. */
  pendingReports: PendingReport[];
  addBlock: (block: BlockRecord) => void;
  removeBlock: (userId: string) => void;
  /** Takes over the server's list in place of all that is here. */
  hydrateBlocks: (blocks: BlockRecord[]) => void;
  enqueueReport: (report: PendingReport) => void;
  drainReport: (clientId: string) => void;
};

/** Whom the user has blocked, and what is still to be reported. */
export const useModerationStore = create<ModerationStore>()(
  persist(
    (set) => ({
      blocks: {},
      pendingReports: [],
      addBlock: (block) => set(({ blocks }) => ({ blocks: { ...blocks, [block.userId]: block } })),
      removeBlock: (userId) => set(({ blocks: { [userId]: _removed, ...blocks } }) => ({ blocks })),
      hydrateBlocks: (blocks) =>
        set({ blocks: Object.fromEntries(blocks.map((block) => [block.userId, block])) }),
      enqueueReport: (report) =>
        set(({ pendingReports }) => ({ pendingReports: [...pendingReports, report] })),
      drainReport: (clientId) =>
        set(({ pendingReports }) => ({
          pendingReports: pendingReports.filter((report) => report.clientId !== clientId),
        })),
    }),
    persistFields<ModerationStore, 'blocks' | 'pendingReports'>('moderation-v1', {
      blocks: z.record(z.string(), blockSchema),
      pendingReports: listOf(pendingReportSchema),
    }),
  ),
);
