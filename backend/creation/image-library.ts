import type { Feature } from '../core/feature';

/** Will cut the subjects out of pictures. */
export const imageLibrary: Feature = () => {};
