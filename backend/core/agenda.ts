import { asOf } from './clock';

/**
 * What the world outside does by itself: factories, carriers, buyers, banks. Nothing runs in the
 * background; before each answer, all that has become due is done in the order of its time.
 */
export function createAgenda() {
  const entries: { time: number; act: () => void }[] = [];

  return {
    at(time: number, act: () => void): void {
      const later = entries.findIndex((entry) => entry.time > time);
      entries.splice(later < 0 ? entries.length : later, 0, { time, act });
    },
    catchUp(): void {
      while (entries[0] && entries[0].time <= Date.now()) {
        const { time, act } = entries.shift()!;
        asOf(time, act);
      }
    },
  };
}
