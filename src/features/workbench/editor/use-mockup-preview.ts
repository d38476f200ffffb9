import type { SkImage } from '@shopify/react-native-skia';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { PixelRatio, useWindowDimensions } from 'react-native';

import { designSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import type { Side } from '@/features/quick-design/sides';
import { colorSortPriority } from '@/features/quick-design/templates/template-colors';

import { createPreviewRuns, type PreviewJob } from './preview-runs';

const SETTLED_AFTER_MS = 400;
const MOST_PIXELS = 1440;

type PreviewOptions = Pick<PreviewJob, 'printAspect' | 'proof'> & {
  /** All photographs of the product. */
  sources: MockupSource[];
  side: Side;
  /** While the user works on a picture, previews come only when asked for. */
  isPaused: boolean;
  /** Until the canvas has all pictures of the side, it cannot be captured. */
  isWhole: boolean;
  capture: (maxLongEdge: number) => SkImage | null;
};

/** Keeps photographs of the side on the canvas up to date, in the design's `mockupPreviewUrls`. */
export function useMockupPreview({
  sources,
  side,
  printAspect,
  proof,
  isPaused,
  isWhole,
  capture,
}: PreviewOptions): void {
  const [runs] = useState(() =>
    createPreviewRuns((id, uri) => useDesignStore.getState().setMockupPreview(id, uri)),
  );
  const { width } = useWindowDimensions();
  const ordered = sources
    .filter((source) => source.side === side && source.target_quad)
    .sort((one, other) => rankOf(one) - rankOf(other));
  const design = useDesignStore(({ instancesBySide }) => designSignature(instancesBySide[side]));
  const ids = ordered.map(({ id }) => id);
  const signature = JSON.stringify([side, design, printAspect, proof.darken, proof.lutUrl, ids]);
  const isPossible = design !== '' && ordered.length > 0 && isWhole;
  const job = () => ({
    signature,
    sources: ordered,
    printAspect,
    proof,
    capture,
    maxLongEdge: Math.min(MOST_PIXELS, Math.round(width * PixelRatio.get())),
  });

  const update = useEffectEvent(() => runs.update(job()));
  useEffect(() => {
    if (isPaused || !isPossible) return;
    const timer = setTimeout(() => update(), SETTLED_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isPaused, isPossible, signature]);

  const requestId = useDesignStore((state) => state._previewRequestId);
  const answered = useRef(requestId);
  const start = useEffectEvent(() => runs.start(job()));
  useEffect(() => {
    // Photographs or pictures may still be on their way.
    if (requestId === answered.current || !isPossible) return;
    answered.current = requestId;
    start();
  }, [requestId, isPossible]);

  // A run draws what is on the canvas, which is another side once the product has turned over.
  useEffect(() => () => runs.stop(), [runs, side]);
}

const rankOf = ({ kind, color }: MockupSource) =>
  (kind === 'flat' ? 0 : 10) + colorSortPriority(color);
