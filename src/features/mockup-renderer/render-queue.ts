import { MissingPictureError } from '@/features/pictures/held-picture';
import { designSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import type { Side } from '@/features/quick-design/sides';
import type { ProductTemplate } from '@/features/quick-design/templates/schema';
import { getLogger } from '@/lib/logger';
import { normalized } from '@/lib/normalized';
import { pause } from '@/lib/pause';

import { type CapturedSide, captureSide } from './captured-side';
import { composeToFile, prewarmSources } from './compose-to-file';

const ATTEMPTS = 3;
const QUALITY = 85;

const logger = getLogger('CANVAS');

export type RenderJob = { template: ProductTemplate; sources: MockupSource[] };

export const sideOf = ({ side }: MockupSource) => normalized(side) as Side;

type SharedPrint = {
  side: Side;
  template: ProductTemplate;
  signature: string;
  print: CapturedSide | null;
};

const signatureOf = (side: Side) =>
  designSignature(useDesignStore.getState().instancesBySide[side]);

/**
 * Puts the open design onto photographs, one after the other, as long as somebody wants them. The
 * job may change at any time; the work follows it after the photograph at hand. `onUnprintable`
 * is told of a side that no further try can print, because its pictures are gone.
 */
export function createRenderQueue(onUnprintable: (side: Side) => void) {
  let job: RenderJob | null = null;
  let isRunning = false;
  /** Photographs that failed. They are tried again once another one has succeeded. */
  const failed = new Set<string>();
  /** Addresses of photographs that the server no longer has. */
  const gone = new Set<string>();
  let shared: SharedPrint | null = null;

  /** Photographs of the same side come together, because they share its print. */
  function pendingSources(): MockupSource[] {
    const { productRenderUrls } = useDesignStore.getState();
    const isPending = ({ id, imageUrl }: MockupSource) =>
      !productRenderUrls[id] && !failed.has(id) && !gone.has(imageUrl);
    const pending = job?.sources.filter(isPending) ?? [];
    const sameSide = pending.filter((source) => sideOf(source) === shared?.side);
    return sameSide.length > 0 ? sameSide : pending;
  }

  async function printOf(template: ProductTemplate, side: Side): Promise<CapturedSide | null> {
    const isSame = shared?.side === side && shared.template === template;
    if (shared && isSame && shared.signature === signatureOf(side)) return shared.print;
    release();
    let print: CapturedSide | null = null;
    try {
      print = await captureSide(template, side);
      if (!print && job) onUnprintable(side);
    } catch (error) {
      if (error instanceof MissingPictureError && job) onUnprintable(side);
    }
    shared = { side, template, print, signature: print?.signature ?? signatureOf(side) };
    return print;
  }

  function release(): void {
    shared?.print?.release();
    shared = null;
  }

  async function run(): Promise<void> {
    const startedAt = Date.now();
    let done = 0;
    let doneBefore = 0;
    isRunning = true;
    try {
      while (job) {
        const [source, next] = pendingSources();
        if (!source) {
          if (failed.size === 0 || done === doneBefore) break;
          doneBefore = done;
          failed.clear();
          continue;
        }
        const side = sideOf(source);
        const print = await printOf(job.template, side);
        if (next) void prewarmSources([next]);
        // If the design has changed meanwhile, this picture shows the old one and is dropped.
        const isWanted = () =>
          job !== null &&
          !gone.has(source.imageUrl) &&
          (!print || print.signature === signatureOf(side));
        const onGone = () => gone.add(source.imageUrl);
        const uri = print && (await compose({ source, captured: print, onGone }, isWanted));
        if (!isWanted()) continue;
        if (uri) {
          useDesignStore.getState().setProductRender(source.id, uri);
          done += 1;
        } else {
          failed.add(source.id);
        }
        // Lets the screen answer touches in between.
        await pause();
      }
    } catch (error) {
      logger.warn('Product renders ended', error);
    } finally {
      // No `await` may stand between the last look at `job` and this, or a new job would be missed.
      isRunning = false;
      release();
    }
    logger.info('product render run', { done, totalMs: Date.now() - startedAt });
  }

  return {
    /** Takes up the photographs that lack a picture. */
    want(wanted: RenderJob): void {
      job = wanted;
      failed.clear();
      if (!isRunning) void run();
    },
    stop(): void {
      job = null;
    },
  };
}

async function compose(
  photograph: Parameters<typeof composeToFile>[0],
  isWanted: () => boolean,
): Promise<string | null> {
  for (let attempt = 0; attempt < ATTEMPTS && isWanted(); attempt += 1) {
    const uri = await composeToFile({ ...photograph, quality: QUALITY });
    if (uri) return uri;
  }
  return null;
}
