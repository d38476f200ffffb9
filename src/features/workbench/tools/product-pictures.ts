import type { FindTarget } from '@/features/image-tools/picture-target';
import {
  type ArtworkVariant,
  type ProductArtwork,
  upsertProductArtworkVariant,
} from '@/features/quick-design/artwork';
import { useDesignStore } from '@/features/quick-design/design-store';
import { SIDES } from '@/features/quick-design/sides';

/** The pictures of one design. They are gone as soon as another design is open. */
export const picturesOfDesign =
  (designNumber: number): FindTarget =>
  (id, originUri) => {
    const { _designNumber, instancesBySide, setArtworkAsset, setInstanceProductArtwork } =
      useDesignStore.getState();
    if (_designNumber !== designNumber) return null;
    const instance = SIDES.flatMap((side) => instancesBySide[side]).find(
      (each) => each.id === id && each.productArtwork.originUri === originUri,
    );
    if (!instance) return null;
    const { productArtwork: artwork, imageUri } = instance;
    const write = (next: ProductArtwork) => setInstanceProductArtwork(id, next);
    const show = (variant: ArtworkVariant) => write(upsertProductArtworkVariant(artwork, variant));
    return {
      // Cut-outs are always made from the user's own picture, not from something generated.
      imageFor: (tool) => (tool === 'cutout' ? artwork.sourceUri : imageUri),
      assetIdOf: (uri) => (uri === artwork.sourceUri ? artwork.sourceAssetId : undefined),
      rememberAsset: (uri, sourceAssetId) => {
        if (uri === artwork.sourceUri) setArtworkAsset(id, sourceAssetId);
      },
      addCutout: ({ mode, uri, inputUri }) => {
        const kind = mode === 'subject' ? 'subject-cutout' : 'background-cutout';
        show({ id: `cutout:${mode}`, kind, uri, inputUri });
      },
      addResult: ({ taskId, kind, uri, resultUrl: libraryUrl, inputUri, template: { name } }) =>
        show({ id: `generation:${taskId}`, kind, uri, libraryUrl, inputUri, name }),
    };
  };
