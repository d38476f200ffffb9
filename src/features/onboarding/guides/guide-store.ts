/*
 * Keeps the queue of requested guides, the measuring functions of the views they point at, and the
 * one guide that is active. A request or a newly registered anchor starts a search, which measures
 * candidates by rank until one can be shown; completing a guide or ending a pause looks for the
 * next. `activating` keeps two searches from running at once. A guide stops being active by
 * completion, which is reported through `onCompleted`, by cancellation, or by a pause, which
 * queues it again.
 */
import { Dimensions } from 'react-native';
import { create } from 'zustand';

import { getLogger } from '@/lib/logger';
import { resultWithin } from '@/lib/time-limit';

import { type GuideKey, GUIDES } from './guide-table';

/** A place in the window, in dp. */
export type Rect = { x: number; y: number; width: number; height: number };
type Measure = () => Promise<Rect | null>;

type ActiveGuide = { key: GuideKey; stepIndex: number; rect: Rect };

type GuideStore = {
  anchors: Partial<Record<GuideKey, Measure>>;
  pending: Partial<Record<GuideKey, { prioritized: boolean }>>;
  active: ActiveGuide | null;
  /** A guide is being looked for. */
  activating: boolean;
  /** Something else has the user's attention. */
  paused: boolean;
  /**
   * While this is null, a completed guide still leaves the store but nobody is told.
   */
  onCompleted: ((key: GuideKey) => void) | null;

  registerAnchor: (anchorKey: GuideKey, measure: Measure) => void;
  unregisterAnchor: (anchorKey: GuideKey, measure: Measure) => void;
  requestGuide: (key: GuideKey, options?: { prioritized?: boolean }) => void;
  cancelRequest: (key: GuideKey) => void;
  tryActivate: () => Promise<void>;
  advance: () => Promise<void>;
  refreshActiveRect: () => Promise<void>;
  completeGuide: (key: GuideKey) => void;
  finishActive: () => void;
  completeCurrentStep: (anchorKey: GuideKey) => void;
  setPaused: (paused: boolean) => void;
  setOnCompleted: (onCompleted: GuideStore['onCompleted']) => void;
};

const LONGEST_MEASURE_MS = 1000;
/**
 * Larger than the priorities in GUIDES, so a prioritized request outranks the ordinary ones, while
 * such requests keep the table's order among themselves: 41 becomes -959 and 42 becomes -958.
 */
const PRIORITIZED = 1000;
/** Moves up to this are not worth a render. */
const STILL = 1;

const logger = getLogger('ONBOARDING');

function isOnScreen({ x, y, width, height }: Rect): boolean {
  const window = Dimensions.get('window');
  // A partly visible anchor counts: x -40 with width 50 still ends at 10, inside the window.
  return x < window.width && x + width > 0 && y < window.height && y + height > 0;
}

/** Null also for an anchor that gives no answer, or one outside the window. */
async function measureAnchor(measure: Measure | undefined): Promise<Rect | null> {
  if (!measure) return null;
  try {
    const rect = await resultWithin(LONGEST_MEASURE_MS, measure());
    return rect && rect !== 'late' && isOnScreen(rect) ? rect : null;
  } catch {
    return null;
  }
}

const without = <Entries extends object>(entries: Entries, ...keys: string[]): Entries =>
  Object.fromEntries(Object.entries(entries).filter(([key]) => !keys.includes(key))) as Entries;

/**
 * Chooses the one guide that shows: in order of priority, and only when the view that it points at
 * is on screen. Measuring takes time in which anything can happen, so after each wait the state is
 * looked at again.
 */
export const useGuideStore = create<GuideStore>()((set, get) => {
  // Compares key and step but not the object, since following a moving anchor replaces `active`
  // without changing the step.
  const isStill = ({ key, stepIndex }: ActiveGuide) =>
    get().active?.key === key && get().active?.stepIndex === stepIndex;
  const anchorOf = ({ key, stepIndex }: Pick<ActiveGuide, 'key' | 'stepIndex'>) =>
    GUIDES[key].steps[stepIndex]?.anchorKey;

  function firstCandidate(passedOver: ReadonlySet<GuideKey>): GuideKey | undefined {
    const { pending } = get();
    const rank = (key: GuideKey) =>
      GUIDES[key].priority - (pending[key]?.prioritized ? PRIORITIZED : 0);
    return (Object.keys(pending) as GuideKey[])
      .filter((key) => !passedOver.has(key))
      .sort((one, other) => rank(one) - rank(other))[0];
  }

  async function activateFirst(): Promise<void> {
    // Guides without a registered anchor are passed over for this search only. They stay pending,
    // and a later search can pick them up.
    const passedOver = new Set<GuideKey>();
    set({ activating: true });
    try {
      while (!get().active) {
        const key = firstCandidate(passedOver);
        if (!key) return;
        const measure = get().anchors[GUIDES[key].steps[0].anchorKey];
        if (!measure) {
          passedOver.add(key);
          continue;
        }
        const rect = await measureAnchor(measure);
        // Checked before the result is judged, so a measurement that fails during a pause does not
        // cost the guide its request.
        if (get().paused) return;
        if (!rect) {
          const reason = 'Guide anchor measure failed or off-screen, skip this visit';
          logger.warn(reason, { guide: key });
          // The request is dropped and not just passed over, so the guide has to be requested
          // again to show; it does not count as completed.
          set(({ pending }) => ({ pending: without(pending, key) }));
        } else if (firstCandidate(passedOver) === key) {
          // Reached only if this guide still ranks first after the wait. If it was cancelled or
          // outranked meanwhile, the loop chooses again and this measurement is thrown away. A
          // single `set` moves it from waiting to active, so no subscriber sees it in both places.
          set(({ pending }) => ({
            pending: without(pending, key),
            active: { key, stepIndex: 0, rect },
          }));
        }
      }
    } finally {
      // In `finally`, because a flag left standing would make `tryActivate` return early from then
      // on.
      set({ activating: false });
    }
  }

  return {
    anchors: {},
    pending: {},
    active: null,
    activating: false,
    paused: false,
    onCompleted: null,

    registerAnchor(anchorKey, measure) {
      set(({ anchors }) => ({ anchors: { ...anchors, [anchorKey]: measure } }));
      void get().tryActivate();
    },
    unregisterAnchor(anchorKey, measure) {
      // Another view may have taken the place already.
      if (get().anchors[anchorKey] !== measure) return;
      set(({ anchors }) => ({ anchors: without(anchors, anchorKey) }));
    },

    requestGuide(key, { prioritized = false } = {}) {
      const { active, pending } = get();
      // The first request stands: asking again for a waiting guide does not change its
      // `prioritized`.
      if (active?.key === key || pending[key]) return;
      set({ pending: { ...pending, [key]: { prioritized } } });
      void get().tryActivate();
    },
    cancelRequest(key) {
      if (get().active?.key === key) set({ active: null });
      else set(({ pending }) => ({ pending: without(pending, key) }));
    },

    async tryActivate() {
      const { paused, active, activating, pending } = get();
      if (paused || active || activating || Object.keys(pending).length === 0) return;
      await activateFirst();
    },

    async advance() {
      const { active, anchors, finishActive } = get();
      if (!active) return;
      const next = { key: active.key, stepIndex: active.stepIndex + 1 };
      const anchorKey = anchorOf(next);
      if (!anchorKey) {
        finishActive();
        return;
      }
      const rect = await measureAnchor(anchors[anchorKey]);
      // If two calls overlap, the first one moves the step on and the second stops here, so no
      // step is skipped.
      if (!isStill(active)) return;
      // A next step whose anchor cannot be measured ends the whole guide, which then counts as
      // completed.
      if (rect) set({ active: { ...next, rect } });
      else finishActive();
    },

    async refreshActiveRect() {
      const { active, anchors } = get();
      const anchorKey = active && anchorOf(active);
      if (!anchorKey) return;
      const rect = await measureAnchor(anchors[anchorKey]);
      if (!rect || !isStill(active)) return;
      // Read after the wait, because calls can overlap and another one may have updated the rect
      // already.
      const { rect: shown } = get().active ?? active;
      const hasMoved = (['x', 'y', 'width', 'height'] as const).some(
        (side) => Math.abs(rect[side] - shown[side]) > STILL,
      );
      if (hasMoved) set({ active: { ...active, rect } });
    },

    completeGuide(key) {
      const { group } = GUIDES[key];
      const isOfGroup = (other: string) => GUIDES[other as GuideKey].group === group;
      // Comes before the search below, because `tryActivate` does nothing while a guide is active.
      set(({ pending, active }) => ({
        pending: without(pending, ...Object.keys(pending).filter(isOfGroup)),
        active: active?.key === key ? null : active,
      }));
      get().onCompleted?.(key);
      void get().tryActivate();
    },
    finishActive() {
      const { active, completeGuide } = get();
      if (active) completeGuide(active.key);
    },
    completeCurrentStep(anchorKey) {
      const { active, advance } = get();
      if (active && anchorOf(active) === anchorKey) void advance();
    },

    setPaused(paused) {
      if (paused === get().paused) return;
      if (paused) {
        // The interrupted guide returns to the queue in the same update that clears it. It loses
        // its `prioritized` rank, and starts again at its first step when it comes back.
        set(({ active, pending }) => ({
          paused,
          active: null,
          pending: active ? { ...pending, [active.key]: { prioritized: false } } : pending,
        }));
      } else {
        set({ paused });
        void get().tryActivate();
      }
    },
    setOnCompleted: (onCompleted) => set({ onCompleted }),
  };
});
