import { createPendingGenerations } from '@/features/image-tools/pending-generations';
import type { FindTarget } from '@/features/image-tools/picture-target';
import { i18n } from '@/lib/i18n/i18n';

import { useArtworkEditorStore } from './artwork-store';
import { resolveArtworkProcessingSourceUri } from './document';

/** Where images that are no layer's first one are in the user's library, by layer and image. */
const knownAssets = new Map<string, string>();
const keyOf = (id: string, uri: string) => `${id} ${uri}`;

/** A layer is the one that a tool began with for as long as it has the same first image. */
export const findLayer: FindTarget = (id, originUri) => {
  const store = useArtworkEditorStore.getState();
  const layer = store.layers.find((each) => each.id === id && each.sourceUri === originUri);
  if (!layer) return null;
  return {
    assetName: layer.name,
    imageFor: (tool) =>
      tool === 'template' ? layer.sourceUri : resolveArtworkProcessingSourceUri(layer, tool),
    assetIdOf: (uri) =>
      uri === layer.sourceUri
        ? (layer.sourceAssetId ?? undefined)
        : knownAssets.get(keyOf(id, uri)),
    rememberAsset: (uri, assetId) => {
      if (uri === layer.sourceUri) store.setLayerSourceAssetId(id, assetId, originUri);
      else knownAssets.set(keyOf(id, uri), assetId);
    },
    addCutout: ({ mode, uri, inputUri }) => {
      const kind = mode === 'subject' ? 'cutout' : 'patternCutout';
      store.setLayerCutout(id, { kind, uri, inputUri }, originUri);
    },
    addResult: ({ template, uri, inputUri }) =>
      void store.setLayerTemplateResult(id, { template, uri, inputUri }, originUri),
  };
};

/** A picture whose layer is gone is still in the user's library, and was paid for. */
export const artworkGenerations = createPendingGenerations({
  storageKey: 'artwork-pending-generations-v1',
  findTarget: findLayer,
  whenGone: 'finish',
  logName: 'Artwork',
  doneText: (name) => i18n._('VXolkH' /* “{0}” is ready */, { 0: name }),
});
