/**
 * Where a snapping scroller rests or is going. Scroll views also report stops that are none: a
 * finger that catches a moving view, or an earlier movement that ends after the next has begun.
 */
export function createSnapMotion(initialIndex: number) {
  let index = initialIndex;
  let touched = false;
  /** Where a scroll of our own is heading. */
  let target: number | null = null;
  let moving = false;
  return {
    touch: () => {
      touched = moving = true;
      target = null;
    },
    release: () => {
      touched = false;
    },
    glide: (to: number) => {
      moving = true;
      target = to;
    },
    /** Null without a scroll of our own. */
    heading: () => target,
    /** The item that the content rests on; null while it moves. */
    resting: () => (moving ? null : index),
    /**
     * Moves without a way between, and so without a rest to wait for. Also ends a drag, whose end
     * Android does not always tell.
     */
    jump: (to = target ?? index) => {
      touched = moving = false;
      target = null;
      index = to;
      return index;
    },
    /** The item that the content has come to rest on, or null if this is not the end yet. */
    rest: (at: number): number | null => {
      if (touched || (target !== null && target !== at) || (!moving && at === index)) return null;
      moving = false;
      target = null;
      index = at;
      return index;
    },
  };
}
