import { onlineManager } from '@tanstack/react-query';

/** Runs once, when the phone is next back online. The answer calls it off. */
export function onNextConnection(run: () => void): () => void {
  const stop = onlineManager.subscribe((isOnline) => {
    if (!isOnline) return;
    stop();
    run();
  });
  return stop;
}
