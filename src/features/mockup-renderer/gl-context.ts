import { type ExpoWebGLRenderingContext, GLView } from 'expo-gl';

import { getLogger } from '@/lib/logger';

export type Gl = ExpoWebGLRenderingContext;

const logger = getLogger('UI');

/**
 * Keeps one context without a screen, and what `build` makes on it, for as long as the app runs.
 * Nothing built is an answer that stays; after an error the next caller begins anew.
 */
export function keepGlContext<State extends { gl: Gl }>(
  build: (gl: Gl) => State | null,
  failureText: string,
) {
  let kept: Promise<State | null> | null = null;

  function start(): Promise<State | null> {
    const started = GLView.createContextAsync().then(build);
    started.catch((error) => {
      if (kept === started) kept = null;
      logger.error(failureText, error);
    });
    return started;
  }

  return {
    async get(): Promise<State | null> {
      const asked = (kept ??= start());
      const state = await asked;
      if (!state?.gl.isContextLost()) return state;
      // A browser takes contexts back when there are many. All that was made on it is gone.
      if (kept === asked) kept = start();
      return kept;
    },
    /** What there is, without making anything. */
    peek: () => kept,
    /**
     * After a failure, nothing on the context can be trusted: Android never says that it was lost, and
     * a picture without memory stays black. The next caller begins anew.
     */
    async forget({ gl }: State): Promise<void> {
      const asked = kept;
      if ((await asked)?.gl !== gl || kept !== asked) return;
      kept = null;
      await GLView.destroyContextAsync(gl);
    },
  };
}

/** Commands wait in a queue on Android, and only this call hands them over. */
export const submitGlBatch = (gl: Gl): void => gl.endFrameEXP();
