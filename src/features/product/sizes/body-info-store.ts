import { z } from 'zod';
import { create } from 'zustand';

import { storage } from '@/lib/storage';

const KEY = 'body-info';

const bodyInfoSchema = z.object({
  gender: z.enum(['female', 'male']),
  /** In centimetres. */
  height: z.number(),
  /** In kilograms. */
  weight: z.number(),
});
export type BodyInfo = z.infer<typeof bodyInfoSchema>;

/** Where the shopper starts who has not told yet. */
export const USUAL_BODY_INFO: BodyInfo = { gender: 'female', height: 165, weight: 55 };

export function loadBodyInfo(): BodyInfo | null {
  try {
    return bodyInfoSchema.safeParse(JSON.parse(storage.getString(KEY) ?? '')).data ?? null;
  } catch {
    return null;
  }
}

type BodyInfoStore = {
  bodyInfo: BodyInfo | null;
  setBodyInfo: (bodyInfo: BodyInfo) => void;
  clearBodyInfo: () => void;
};

/** What sizes are recommended by. It stays on the device. */
export const useBodyInfoStore = create<BodyInfoStore>()((set) => ({
  bodyInfo: loadBodyInfo(),
  setBodyInfo: (bodyInfo) => {
    storage.set(KEY, JSON.stringify(bodyInfo));
    set({ bodyInfo });
  },
  clearBodyInfo: () => {
    storage.remove(KEY);
    set({ bodyInfo: null });
  },
}));
