import type { Feature } from '../core/feature';

/** Will list the photographs of the products. */
export const mockups: Feature = () => {};
