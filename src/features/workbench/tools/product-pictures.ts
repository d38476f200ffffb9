import type { FindTarget } from '@/features/image-tools/picture-target';
import {
  type ArtworkVariant,
  type ProductArtwork,
  upsertProductArtworkVariant,
} from '@/features/quick-design/artwork';
import type { DesignDocument } from '@/features/quick-design/design-document';
import type { DesignInstance } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import { SIDES } from '@/features/quick-design/sides';

/**
 * The pictures come along when the design changes to another product, but have other ids there. Work
 * that was begun before goes to the one that lies in the same place now.
 */
function findPicture(
  { _categoryData, selectedCategory, instancesBySide }: DesignDocument,
  id: string,
  originUri: string,
): DesignInstance | undefined {
  const isSame = (each?: DesignInstance) => each?.productArtwork.originUri === originUri;
  const isWanted = (each: DesignInstance) => each.id === id && isSame(each);
  const here = SIDES.flatMap((side) => instancesBySide[side]).find(isWanted);
  if (here) return here;
  for (const [slug, left] of Object.entries(_categoryData)) {
    if (slug === selectedCategory) continue;
    for (const side of SIDES) {
      const index = left.instancesBySide[side].findIndex(isWanted);
      const now = instancesBySide[side];
      if (index >= 0) return isSame(now[index]) ? now[index] : now.find(isSame);
    }
  }
  return undefined;
}

/** The pictures of one design. They are gone as soon as another design is open. */
export const picturesOfDesign =
  (designNumber: number): FindTarget =>
  (wantedId, originUri) => {
    const design = useDesignStore.getState();
    if (design._designNumber !== designNumber) return null;
    const instance = findPicture(design, wantedId, originUri);
    if (!instance) return null;
    const { setArtworkAsset, setInstanceProductArtwork } = design;
    const { id, productArtwork: artwork, imageUri } = instance;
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
