import type { SkImage } from '@shopify/react-native-skia';

/** A picture whose pixels are there. The lazy one decodes when it is drawn, and then perhaps each time. */
export const decodePicture = (lazy: SkImage): SkImage | null => lazy.makeNonTextureImage();
