import type { Feature } from '../core/feature';

/** Will describe the products that designs go onto. */
export const productTemplates: Feature = () => {};
