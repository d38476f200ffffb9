import type { Feature } from '../core/feature';

/** Will take print files, and make products of them. */
export const createdProducts: Feature = () => {};
