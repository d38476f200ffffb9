type Picture = { isMain: boolean; imageType: string };

/** The picture that stands for a product in its creator's own lists. */
export const resolveMainImage = <Image extends Picture>(images: Image[]): Image | undefined =>
  images.find(({ isMain }) => isMain) ??
  images.find(({ imageType }) => imageType === 'COVER') ??
  images[0];
