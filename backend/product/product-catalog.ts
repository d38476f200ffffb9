import { ok } from '../core/answers';
import type { Feature } from '../core/feature';

const CATEGORIES = [
  ['T_SHIRT', 'T 恤', 'tshirt'],
  ['HOODIE', '卫衣', 'hoodie'],
  ['CANVAS_BAG', '帆布包', 'canvasbag'],
  ['CUSHION', '抱枕', 'cushion'],
  ['STICKER', '贴纸', 'sticker'],
];
const MATERIALS = [
  ['COTTON', '纯棉', '260 克重磅棉，柔软透气'],
  ['FLEECE', '加绒', '内里磨毛，保暖不闷'],
  ['CANVAS', '帆布', '12 安帆布，结实耐磨'],
  ['LINEN', '棉麻', ''],
  ['DEFAULT', '常规', undefined],
];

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
