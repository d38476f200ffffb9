import { z } from 'zod';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';

import { persistFields } from './persisted-store';

type Owner = {
  ownerUserId: string | null;
  /** Empties the store unless it belongs to this user, or to this guest, already. */
  syncUser: (userId: string | null) => void;
};

type Options<Content, Kept extends keyof Content> = {
  /** Where the device keeps it. */
  key: string;
  /** The fields that outlive the app. One that no longer fits its schema begins empty again. */
  schema: { [Field in Kept]: z.ZodType<Content[Field]> };
  empty: Content;
};

/**
 * A store whose content belongs to one user: nobody else may see it, not even the next one on the
 * same phone. `useStoreOwner` tells it who is signed in.
 *
 *   const useJobs = ownedStore({ key: 'jobs-v1', schema: { ids: z.array(z.string()) }, empty: { ids: [] } });
 */
export function ownedStore<Content extends object, Kept extends keyof Content & string>({
  key,
  schema,
  empty,
}: Options<Content, Kept>) {
  type State = Content & Owner;
  const kept = { ...schema, ownerUserId: z.string().nullable() };
  return create<State>()(
    persist(
      (set, get) => ({
        ...empty,
        ownerUserId: null,
        syncUser: (ownerUserId) => {
          if (ownerUserId !== get().ownerUserId) set({ ...get(), ...empty, ownerUserId });
        },
      }),
      persistFields<State, Kept | 'ownerUserId'>(
        key,
        kept as { [Field in Kept | 'ownerUserId']: z.ZodType<State[Field]> },
      ),
    ),
  );
}
