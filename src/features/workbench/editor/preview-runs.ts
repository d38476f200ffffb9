import type { SkImage } from '@shopify/react-native-skia';

import { composeToFile } from '@/features/mockup-renderer/compose-to-file';
import { proofPattern } from '@/features/mockup-renderer/soft-proof';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';
import { trackNewest } from '@/lib/track-newest';

const CAPTURE_ATTEMPTS = 16;
const CAPTURE_PAUSE_MS = 150;

const logger = getLogger('CANVAS');

export type PreviewJob = {
  /** Equal texts stand for equal pictures. */
  signature: string;
  /** In the order in which they are made. */
  sources: MockupSource[];
  /** Width over height of the print on the product. */
  printAspect: number;
  proof: { darken: number; lutUrl?: string | null };
  /** In pixels. */
  maxLongEdge: number;
  /** Null while the canvas still loads its pictures. The run releases the image. */
  capture: (maxLongEdge: number) => SkImage | null;
};

let patterns = 0;

/** Puts what is on the canvas onto photographs. A new run takes the place of the one before it. */
export function createPreviewRuns(onPreview: (sourceId: string, uri: string) => void) {
  const begin = trackNewest();
  /** What is shown, or will be at the end of the run. */
  let signature: string | null = null;

  async function run(job: PreviewJob): Promise<void> {
    const isCurrent = begin();
    signature = job.signature;
    const pattern = await captureProofed(job, isCurrent);
    if (!pattern) {
      // No preview was made, so the next call must try again even if the design is the same.
      if (isCurrent()) signature = null;
      return;
    }
    patterns += 1;
    const captured = { pattern, patternKey: `pat-${patterns}`, printAspect: job.printAspect };
    try {
      logger.debug('Mockup run', { sources: job.sources.length });
      for (const source of job.sources) {
        const uri = await composeToFile({
          source,
          captured,
          maxLongEdge: job.maxLongEdge,
          failureLog: 'Mockup failed',
        });
        if (!isCurrent()) return;
        if (uri) onPreview(source.id, uri);
        // Lets the screen answer touches in between.
        await pause();
        if (!isCurrent()) return;
      }
    } finally {
      pattern.dispose();
    }
  }

  const start = (job: PreviewJob) =>
    void run(job).catch((error) => logger.warn('Previews ended', error));

  return {
    start,
    /** Does nothing when the pictures are already those of the job, or soon will be. */
    update(job: PreviewJob): void {
      if (job.signature !== signature) start(job);
    },
    stop(): void {
      begin();
      signature = null;
    },
  };
}

async function captureProofed(
  { capture, maxLongEdge, proof }: PreviewJob,
  isCurrent: () => boolean,
): Promise<SkImage | null> {
  for (let attempt = 0; attempt < CAPTURE_ATTEMPTS && isCurrent(); attempt += 1) {
    const image = capture(maxLongEdge);
    if (!image) {
      await pause(CAPTURE_PAUSE_MS);
      continue;
    }
    const proofed = await proofPattern(image, proof).catch(() => null);
    if (proofed) image.dispose();
    const pattern = proofed ?? image;
    if (isCurrent()) return pattern;
    pattern.dispose();
  }
  return null;
}
