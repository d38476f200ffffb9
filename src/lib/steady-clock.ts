let time = Date.now();
let wallTime = time;
let upTime = performance.now();

/**
 * A time in milliseconds that only moves forwards, for measuring how long something takes. The
 * phone's clock can be set back, and its running time rests while it sleeps: the one that moved
 * further counts.
 */
export function steadyNow(): number {
  const nextWallTime = Date.now();
  const nextUpTime = performance.now();
  time += Math.max(nextWallTime - wallTime, nextUpTime - upTime, 0);
  wallTime = nextWallTime;
  upTime = nextUpTime;
  return time;
}

/** Whether that moment of the same clock is less than so long ago. Null is one that never was. */
export const isWithin = (moment: number | null, durationMs: number): boolean =>
  moment !== null && steadyNow() - moment < durationMs;

const LATE_MS = 1000;

/**
 * Whether the app has rested since that moment: a timer that was then set to so long fires late only
 * because another app has been in front.
 */
export const hasRestedSince = (moment: number, timerMs: number): boolean =>
  !isWithin(moment, timerMs + LATE_MS);
