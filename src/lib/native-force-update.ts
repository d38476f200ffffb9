import { useSyncExternalStore } from 'react';

let active = false;
const listeners = new Set<() => void>();

/** Whether the app is held behind a native update; then nothing else may ask for attention. */
export const isNativeForceUpdateActive = () => active;

export function setNativeForceUpdateActive(value: boolean): void {
  if (value === active) return;
  active = value;
  for (const listener of listeners) listener();
}

export function useNativeForceUpdateActive(): boolean {
  return useSyncExternalStore(subscribe, isNativeForceUpdateActive);
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
