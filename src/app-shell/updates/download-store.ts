import { create } from 'zustand';

import { getLogger } from '@/lib/logger';

import { downloadApk } from './apk-download';
import type { Release } from './check-update';
import { launchInstaller } from './install';

export type DownloadPhase = 'idle' | 'downloading' | 'verifying' | 'installing' | 'ready' | 'error';

type DownloadState = {
  phase: DownloadPhase;
  /** The share of the file that has arrived, from 0 to 1. */
  progress: number;
  /** Failed tries since the last success. */
  errorCount: number;
  /** The last file that was whole, and its version. */
  fileUri: string | null;
  readyVersion: string | null;
  start: (latest: Release) => Promise<void>;
  install: () => Promise<void>;
  reset: () => void;
};

const INITIAL = {
  phase: 'idle',
  progress: 0,
  errorCount: 0,
  fileUri: null,
  readyVersion: null,
} as const;

const logger = getLogger('UPDATE');

export const isBusy = (phase: DownloadPhase) =>
  phase === 'downloading' || phase === 'verifying' || phase === 'installing';

/** The download under way. One that `reset` gave up may still be writing its file. */
let run = new AbortController();
let settled: Promise<void> = Promise.resolve();

/** The download and installation of a new version, which goes on when its sheet closes. */
export const useDownloadStore = create<DownloadState>()((set, get) => ({
  ...INITIAL,

  start: async (latest) => {
    if (isBusy(get().phase)) return;
    run = new AbortController();
    const { signal } = run;
    const change = (state: Partial<DownloadState>) => {
      if (!signal.aborted) set(state);
    };
    change({ phase: 'downloading', progress: 0 });
    const before = settled;
    const download = async () => {
      await before;
      if (signal.aborted) return;
      try {
        const fileUri = await downloadApk(
          latest,
          (progress) => change({ progress, phase: progress >= 1 ? 'verifying' : 'downloading' }),
          signal,
        );
        const { versionName } = latest;
        change({ ...INITIAL, phase: 'ready', progress: 1, fileUri, readyVersion: versionName });
      } catch (error) {
        if (signal.aborted) return;
        logger.warn('APK download/verify failed', { error: String(error) });
        change({ phase: 'error', errorCount: get().errorCount + 1 });
      }
    };
    settled = download();
    await settled;
  },

  install: async () => {
    const { fileUri, phase } = get();
    if (!fileUri || isBusy(phase)) return;
    const { signal } = run;
    set({ phase: 'installing' });
    try {
      await launchInstaller(fileUri);
    } catch (error) {
      logger.warn('launchInstaller failed', { error: String(error) });
    }
    if (!signal.aborted) set({ phase: 'ready' });
  },

  reset: () => {
    run.abort();
    set(INITIAL);
  },
}));
