/** Scroll events that come closer to each other than this belong to one movement. */
const MOVEMENT_PAUSE_MS = 150;

/**
 * A list reports its end only once for its items, whatever came of it. This tells when to ask for
 * more again while it stays there: after `false`, "not now", at the next drawing; otherwise at the
 * user's next movement, since the request may have failed.
 */
export function createEndWatch() {
  let wasRefused = false;
  let askedAt = -Infinity;
  let scrolledAt = -Infinity;
  return {
    ask: (askForMore: () => unknown) => {
      askedAt = Date.now();
      wasRefused = askForMore() === false;
    },
    isDueWhenDrawn: () => wasRefused,
    /** To be called with each scroll event. */
    isDueWhenScrolled: () => {
      const now = Date.now();
      const hasJustBegun = now - scrolledAt > MOVEMENT_PAUSE_MS;
      scrolledAt = now;
      return hasJustBegun && now - askedAt > MOVEMENT_PAUSE_MS;
    },
  };
}
