import { create } from 'zustand';

import { holdRestart } from '@/lib/restart-hold';

/** A product that is being made right now. */
export type CreationRun = {
  userId: string;
  /** The number of the design that the product is made from. */
  designNumber: number;
};

const useRun = create<{ current: CreationRun | null }>()(() => ({ current: null }));

/**
 * While there is one, no second product begins, no file of a design is deleted, and no update
 * restarts the app.
 */
export const getCreationRun = () => useRun.getState().current;

export const useCreationRun = () => useRun(({ current }) => current);

/** Called when a run begins or ends. Gives back the call that stops it. */
export const subscribeCreationRun = (listener: () => void): (() => void) =>
  useRun.subscribe(listener);

/** Gives back the call that ends the run, or null while another one is under way. */
export function beginCreationRun(run: CreationRun): (() => void) | null {
  if (getCreationRun()) return null;
  const endHold = holdRestart();
  useRun.setState({ current: run });
  return () => {
    if (getCreationRun() === run) useRun.setState({ current: null });
    endHold();
  };
}
