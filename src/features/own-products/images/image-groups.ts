import type { ManagedProductImage } from '@/features/product/managed/schema';

/** The kinds of pictures that creators manage, in the order of the page. */
export const GROUPS = [
  {
    imageType: 'COVER',
    title: 'Y-fNKN' /* Cover */,
    hint: 'MdJ7GF' /* Can replace the photo at the top */,
  },
  {
    imageType: 'SHOWCASE',
    title: 'F7a721' /* Detail intro images */,
    hint: 'FYReFL' /* Shown among the photos at the top */,
  },
  {
    imageType: 'DETAIL',
    title: 'NqFWCg' /* Detail images */,
    hint: 'ddtyex' /* Show the fabric, the print and the details */,
  },
] as const;
export type ImageGroup = (typeof GROUPS)[number];

export const imagesOfType = (
  images: readonly ManagedProductImage[],
  imageType: string,
): ManagedProductImage[] =>
  images
    .filter((image) => image.imageType === imageType)
    .sort((one, other) => one.sortOrder - other.sortOrder);
