type Picture = { isMain: boolean; imageType: string };

/** What stands for a product in its creator's own lists, in the order that the server gave. */
export const resolveMainImage = <Image extends Picture>(images: Image[]): Image | undefined =>
  images.find(({ isMain }) => isMain) ??
  images.find(({ imageType }) => imageType === 'COVER') ??
  images[0];
