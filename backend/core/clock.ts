const RealDate = Date;
let ahead = 0;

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
    return RealDate.now() + ahead;
  }
}
globalThis.Date = MovableDate as DateConstructor;

export function moveClock(milliseconds: number): void {
  ahead += milliseconds;
}

export function resetClock(): void {
  ahead = 0;
}
