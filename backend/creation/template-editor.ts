import type { Feature } from '../core/feature';

/** Will hold the templates that the template editor is tested with. */
export const templateEditor: Feature = () => {};
