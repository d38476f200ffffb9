import { z } from 'zod';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';

import { persistFields } from '@/lib/persisted-store';

const blockSchema = z.object({
  userId: z.string(),
  name: z.string(),
  avatar: z.string().optional(),
  blockedAt: z.number(),
});
export type BlockRecord = z.infer<typeof blockSchema>;

type ModerationStore = {
  /** By the ids of the people. */
  blocks: Record<string, BlockRecord>;
  addBlock: (block: BlockRecord) => void;
  removeBlock: (userId: string) => void;
};

/** Whom the user has blocked. */
export const useModerationStore = create<ModerationStore>()(
  persist(
    (set) => ({
      blocks: {},
      addBlock: (block) => set(({ blocks }) => ({ blocks: { ...blocks, [block.userId]: block } })),
      removeBlock: (userId) => set(({ blocks: { [userId]: _removed, ...blocks } }) => ({ blocks })),
    }),
    persistFields<ModerationStore, 'blocks'>('moderation-v1', {
      blocks: z.record(z.string(), blockSchema),
    }),
  ),
);
