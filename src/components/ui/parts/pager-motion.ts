/** What a pager knows about its page view. */
export type PagerMotion = {
  /** The page that the user has asked for, by a press or a swipe. */
  intentIndex: number;
  /** The page on which the view has come to rest. */
  settledIndex: number;
  /** The page that the view itself has named last. */
  selectedIndex: number;
  /** Where a movement that we have started leads; reports of other pages are older than it. */
  target: number | null;
  isResting: boolean;
};

export type PagerEvent =
  | { type: 'placed' | 'asked' | 'selected'; index: number }
  | { type: 'dragging' | 'settling' | 'idle' };

export const restingOn = (index: number): PagerMotion => ({
  intentIndex: index,
  settledIndex: index,
  selectedIndex: index,
  target: null,
  isResting: true,
});

export function movePager(motion: PagerMotion, event: PagerEvent): PagerMotion {
  switch (event.type) {
    // Without a way between, there is nothing to wait for.
    case 'placed':
      return restingOn(event.index);
    case 'asked': {
      const isThere = motion.isResting && motion.selectedIndex === event.index;
      return { ...motion, intentIndex: event.index, target: isThere ? null : event.index };
    }
    case 'selected': {
      const intentIndex = motion.target === null ? event.index : motion.intentIndex;
      return { ...motion, selectedIndex: event.index, intentIndex };
    }
    // The finger wins over a movement that is under way.
    case 'dragging':
      return { ...motion, target: null, isResting: false };
    case 'settling':
      return { ...motion, isResting: false };
    case 'idle': {
      const isUnderWay = motion.target !== null && motion.target !== motion.selectedIndex;
      return isUnderWay ? { ...motion, isResting: true } : restingOn(motion.selectedIndex);
    }
  }
}
