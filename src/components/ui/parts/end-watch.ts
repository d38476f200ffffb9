/** Turns of the wheel that come closer to each other than this belong to one movement. */
const MOVEMENT_PAUSE_MS = 150;

/**
 * A list reports its end only once for its items, whatever came of it. This tells when to ask for
 * more again while it stays there: after `false`, "not now", at the next render; otherwise at the
 * user's next movement, since the request may have failed.
 */
export function createEndWatch() {
  let wasRefused = false;
  let askedAt = -Infinity;
  let movedAt = -Infinity;
  return {
    ask: (askForMore: () => unknown) => {
      askedAt = Date.now();
      wasRefused = askForMore() === false;
    },
    isDueWhenDrawn: () => wasRefused,
    isDueWhenMoved: () => {
      const now = Date.now();
      const hasJustBegun = now - movedAt > MOVEMENT_PAUSE_MS;
      movedAt = now;
      return hasJustBegun && now - askedAt > MOVEMENT_PAUSE_MS;
    },
  };
}
