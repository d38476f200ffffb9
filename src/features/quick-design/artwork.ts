export type PictureSize = { width: number; height: number };

export type ArtworkVariantKind =
  'source' | 'subject-cutout' | 'background-cutout' | 'template' | 'style';

/** One picture of an artwork: the source, a cut-out of it, or something made from it. */
export type ArtworkVariant = {
  id: string;
  kind: ArtworkVariantKind;
  uri: string;
  /** The picture that this one was made from. */
  inputUri?: string;
  /** Where the same picture is in the user's library, if it was generated. */
  libraryUrl?: string;
  name?: string;
};

/** The set of pictures behind one place on a design. */
export type ProductArtwork = {
  /**
   * The first address of the source. A draft copies pictures, which changes `sourceUri`; whoever
   * asks later for "the same picture" compares this one.
   */
  originUri: string;
  sourceUri: string;
  /** The source in the user's library. */
  sourceAssetId?: string;
  /**
   * The pixel size of the source, once it is known. Placements count in these pixels, and every
   * variant is drawn whole and centred in this box, so one with fewer pixels is not printed smaller.
   */
  box?: PictureSize;
  /** The pixel size of the variant on the canvas, where the last one stays until the next has loaded. */
  drawnSize?: PictureSize;
  selectedVariantId: string;
  variants: ArtworkVariant[];
};

export const PRODUCT_ARTWORK_SOURCE_ID = 'source';

export const createProductArtwork = (
  sourceUri: string,
  sourceAssetId?: string,
): ProductArtwork => ({
  originUri: sourceUri,
  sourceUri,
  sourceAssetId,
  selectedVariantId: PRODUCT_ARTWORK_SOURCE_ID,
  variants: [{ id: PRODUCT_ARTWORK_SOURCE_ID, kind: 'source', uri: sourceUri }],
});

export const selectedProductArtworkUri = (artwork: ProductArtwork): string =>
  artwork.variants.find(({ id }) => id === artwork.selectedVariantId)?.uri ?? artwork.sourceUri;

export const selectProductArtworkVariant = (
  artwork: ProductArtwork,
  variantId: string,
): ProductArtwork =>
  artwork.variants.some(({ id }) => id === variantId)
    ? { ...artwork, selectedVariantId: variantId }
    : artwork;

/** The variant takes the place of one with its id, becomes the last one, and is shown. */
export const upsertProductArtworkVariant = (
  artwork: ProductArtwork,
  variant: ArtworkVariant,
): ProductArtwork => ({
  ...artwork,
  selectedVariantId: variant.id,
  variants: [...artwork.variants.filter(({ id }) => id !== variant.id), variant],
});

export const productArtworkVariant = (
  artwork: ProductArtwork,
  kind: ArtworkVariantKind,
): ArtworkVariant | undefined => artwork.variants.find((variant) => variant.kind === kind);
