import type { Hono } from 'hono';

import type { Env } from './answers';
import type { Once } from './once';
import type { People } from './people';
import type { Uploads } from './uploads';

/** What a feature of the stand-in gets to work with. */
export type Toolkit = {
  /** For the app's calls: "/palettes" answers at /api/palettes. */
  api: Hono<Env>;
  /** For everything else on this host, such as pictures. */
  site: Hono<Env>;
  people: People;
  uploads: Uploads;
  once: Once;
  /**
   * Does something when its time has come, with the clock standing at that time. What it starts in
   * turn follows at once if that is due too. Records may have changed until then: look again.
   */
  at: (time: number, act: () => void) => void;
  /** Records that several features read or change: made by the first that asks, then the same. */
  shared: <Store>(create: (toolkit: Toolkit) => Store) => Store;
};

/**
 * One feature: it adds its routes and keeps its records in variables of its own. It is set up anew
 * for each test, and told by `seed`, in plain JSON, which state a test wants.
 */
export type Feature<State = never> = (toolkit: Toolkit) => { seed: (state: State) => void } | void;

/** What `backend.seed` of a test takes: a state for any feature, by its name. */
export type Seeds<Features> = {
  [Name in keyof Features]?: Features[Name] extends (toolkit: Toolkit) => infer Result
    ? Exclude<Result, void> extends { seed: (state: infer State) => void }
      ? State
      : never
    : never;
};
