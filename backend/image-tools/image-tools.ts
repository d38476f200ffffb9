import type { Feature } from '../core/feature';

/** Will hold pictures that templates match in different ways. */
export const imageTools: Feature = () => {};
