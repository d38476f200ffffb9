import type { Feature } from '../core/feature';

/** Will name categories, materials and sizes. */
export const productCatalog: Feature = () => {};
