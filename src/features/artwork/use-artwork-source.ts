import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import type { CreationSource } from '@/features/creation/creation-source';
import { useCreationSessionStore } from '@/features/creation/creation-session-store';

import { useArtworkEditorStore } from './artwork-store';

/**
 * Begins the document with what the editor was opened for. After that, only another picture for an
 * artwork begins a new one: something else that is begun meanwhile must not take the layers away.
 */
export function useArtworkSource(): CreationSource | undefined {
  const request = useCreationSessionStore((state) =>
    state.request?.intent === 'design-artwork' ? state.request : null,
  );
  const [source, setSource] = useState(request?.source);
  if (request?.source && request.source !== source) setSource(request.source);
  const begun = useRef<{ source: CreationSource | undefined }>(null);
  // Before the first frame, or the artwork of last time would flash up.
  useLayoutEffect(() => {
    // Runs again when the user comes back from several screens above, with the layers in place.
    if (begun.current && begun.current.source === source) return;
    begun.current = { source };
    const { start, startEmptySession } = useArtworkEditorStore.getState();
    if (source) start({ source, draftReference: source.artworkDraftReference });
    else {
      const { request: asked } = useCreationSessionStore.getState();
      startEmptySession(undefined, asked?.intent === 'design-artwork' ? asked.intent : undefined);
    }
  }, [source]);
  return source;
}

/** Takes the picture that was picked for the canvas, once. */
export function usePendingLayer(): void {
  const pending = useCreationSessionStore((state) => state.pendingArtworkLayer);
  useEffect(() => {
    const { pendingArtworkLayer, setPendingArtworkLayer } = useCreationSessionStore.getState();
    if (!pendingArtworkLayer) return;
    setPendingArtworkLayer(null);
    useArtworkEditorStore.getState().addLayer(pendingArtworkLayer);
  }, [pending]);
}
