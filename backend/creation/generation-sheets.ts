import type { Feature } from '../core/feature';

/** Will hold the templates that the generation sheets are tested with. */
export const generationSheets: Feature = () => {};
