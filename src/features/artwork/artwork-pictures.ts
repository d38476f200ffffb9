import { createPendingGenerations } from '@/features/image-tools/pending-generations';
import type { FindTarget } from '@/features/image-tools/picture-target';
import { i18n } from '@/lib/i18n/i18n';

import { useArtworkEditorStore } from './artwork-store';
import { resolveArtworkProcessingSourceUri } from './document';

/** Library ids of images made from a layer. That of its first image is kept in the layer itself. */
const knownAssets = new Map<string, string>();
const keyOf = (id: string, uri: string) => `${id} ${uri}`;

/** Null once the layer is gone, or has got another first image since the tool began. */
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
