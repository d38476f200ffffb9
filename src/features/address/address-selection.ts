import { create } from 'zustand';

type AddressSelection = {
  selectedId: string | null;
  select: (id: string) => void;
  consume: () => string | null;
};

/** Hands the address that was picked in the address book to the screen below, once. */
export const useAddressSelection = create<AddressSelection>()((set, get) => ({
  selectedId: null,
  select: (id) => set({ selectedId: id }),
  consume() {
    const { selectedId } = get();
    if (selectedId !== null) set({ selectedId: null });
    return selectedId;
  },
}));
