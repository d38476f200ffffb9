import { ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { bilingual } from '../core/wording';
import { BLANKS, MATERIALS } from './blanks';

const CATEGORIES = [
  ...Object.values(BLANKS).map(({ category }) => category),
  ['CUSHION', bilingual('抱枕', 'Cushion'), 'cushion'],
  ['STICKER', bilingual('贴纸', 'Sticker'), 'sticker'],
] as const;

/** The words that all products share. */
export const productCatalog: Feature = ({ api }) => {
  api.get('/metadata/catalog', () =>
    ok({
      categories: CATEGORIES.map(([key, label, slug]) => ({ key, label, slug })),
      materials: MATERIALS.map(([key, label, description]) => ({ key, label, description })),
      sizeOrder: ['S', 'M', 'L', 'XL', '2XL', '3XL'],
    }),
  );
};
