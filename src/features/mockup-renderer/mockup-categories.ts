import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { SIDES, type Side } from '@/features/quick-design/sides';

/** How a product is named differs between lists: "Canvas Bag" and "canvas-bag" are the same. */
const categoryKey = (category?: string | null) =>
  (category ?? '').toLowerCase().replace(/[^a-z0-9]/g, '');

/** Printed with white ink, which lies on the cloth and covers it. */
const WHITE_INK = new Set(['canvasbag']);
const FRONT_ONLY = new Set(['canvasbag']);

export const isWhiteInkCategory = (category?: string | null): boolean =>
  WHITE_INK.has(categoryKey(category));

export const clothFusionForCategory = (category?: string | null): boolean =>
  !isWhiteInkCategory(category);

export const allowedSidesForCategory = (category?: string | null): Side[] =>
  FRONT_ONLY.has(categoryKey(category)) ? ['front'] : [...SIDES];

export const isSingleSideCategory = (category?: string | null): boolean =>
  !allowedSidesForCategory(category).includes('back');

/** Whether the print takes on light and texture of the cloth. */
export const resolveClothFusion = ({
  clothFusion,
  category,
}: Pick<MockupSource, 'clothFusion' | 'category'>): boolean =>
  clothFusion ?? clothFusionForCategory(category);

/** Whether the print bends round a body. */
export const usesModelProfile = ({
  kind,
  category,
}: Pick<MockupSource, 'kind' | 'category'>): boolean =>
  (kind === 'model' || kind === 'fullscreen_model') && !isWhiteInkCategory(category);
