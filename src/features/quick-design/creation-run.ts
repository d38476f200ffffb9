import { holdRestart } from '@/lib/restart-hold';

/** A product that is being made right now. */
export type CreationRun = {
  userId: string;
  /** The number of the design that the product is made from. */
  designNumber: number;
};

let current: CreationRun | null = null;
const listeners = new Set<() => void>();

/**
 * While there is one, no second product begins, no file of a design is deleted, and no update
 * restarts the app.
 */
export const getCreationRun = () => current;

/** Called when a run begins or ends. Gives back the call that stops it. */
export function subscribeCreationRun(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Gives back the call that ends the run, or null while another one is under way. */
export function beginCreationRun(run: CreationRun): (() => void) | null {
  if (current) return null;
  const change = (next: CreationRun | null) => {
    current = next;
    listeners.forEach((listener) => listener());
  };
  const endHold = holdRestart();
  change(run);
  return () => {
    if (current === run) change(null);
    endHold();
  };
}
