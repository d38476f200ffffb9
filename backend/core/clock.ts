const RealDate = Date;
let ahead = 0;
let standsAt: number | null = null;

/**
 * The whole process lives in a time that tests can move: sessions end, codes expire and jobs
 * finish by `Date.now()`, also inside the libraries.
 */
class MovableDate extends RealDate {
  constructor(...parts: unknown[]) {
    if (parts.length === 0) super(MovableDate.now());
    else super(...(parts as [number]));
  }

  static override now(): number {
    return standsAt ?? RealDate.now() + ahead;
  }
}
globalThis.Date = MovableDate as DateConstructor;

export function moveClock(milliseconds: number): void {
  ahead += milliseconds;
}

export function resetClock(): void {
  ahead = 0;
}

/** Runs something as if it were then, so that all records that it makes carry that time. */
export function asOf(time: number, act: () => void): void {
  const before = standsAt;
  standsAt = time;
  try {
    act();
  } finally {
    standsAt = before;
  }
}
