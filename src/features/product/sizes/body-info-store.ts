import { z } from 'zod';
import { create } from 'zustand';

import { type KeptFor, keptForViewer, useKeptForViewer } from '@/data/kept-for';
import { keepIfPossible, storage } from '@/lib/storage';

const KEY = 'body-info';

const bodyInfoSchema = z.object({
  gender: z.enum(['female', 'male']),
  /** In centimetres. */
  height: z.number(),
  /** In kilograms. */
  weight: z.number(),
});
export type BodyInfo = z.infer<typeof bodyInfoSchema>;

const keptSchema = bodyInfoSchema.extend({ ownerId: z.string().optional() });

/** Where the shopper starts who has not told yet. */
export const USUAL_BODY_INFO: BodyInfo = { gender: 'female', height: 165, weight: 55 };

export function loadBodyInfo(): (BodyInfo & KeptFor) | null {
  try {
    return keptSchema.safeParse(JSON.parse(storage.getString(KEY) ?? '')).data ?? null;
  } catch {
    return null;
  }
}

type BodyInfoStore = {
  bodyInfo: (BodyInfo & KeptFor) | null;
  setBodyInfo: (bodyInfo: BodyInfo) => void;
  clearBodyInfo: () => void;
};

/** What sizes are recommended by. It stays on the device. */
export const useBodyInfoStore = create<BodyInfoStore>()((set) => ({
  bodyInfo: loadBodyInfo(),
  setBodyInfo: (measurements) => {
    const bodyInfo = { ...measurements, ...keptForViewer() };
    keepIfPossible(KEY, JSON.stringify(bodyInfo));
    set({ bodyInfo });
  },
  clearBodyInfo: () => {
    storage.remove(KEY);
    set({ bodyInfo: null });
  },
}));

/** Null also when they are those of somebody else who uses this phone. */
export const useBodyInfo = (): BodyInfo | null =>
  useKeptForViewer(useBodyInfoStore((state) => state.bodyInfo));
