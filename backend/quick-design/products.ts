import type {
  PlacementPreset,
  PrintAreaConfig,
  ProductTemplate,
} from '../../src/features/quick-design/templates/schema';
import { bilingual } from '../core/wording';
import { productPhoto } from './product-photos';

type Side = 'front' | 'back';
type Colour = { id: string; name: string; hex: string };
type Combo = readonly Side[];

/** Everything that can be made to order, as product pages, templates and photographs know it. */
export type Product = {
  slug: string;
  name: string;
  price: number;
  costPrice: number;
  sellingPoint: string | null;
  colours: Colour[];
  /** The sides that are sold together. Without any, the product is printed on its front. */
  combos?: Combo[];
  areas: Partial<Record<Side, PrintAreaConfig>>;
  /** Colours whose print lies elsewhere. */
  overrides?: Record<string, Partial<Record<Side, PrintAreaConfig>>>;
  presets?: PlacementPreset[];
  /** One photo for all colours, or one for each. */
  photosBySide?: boolean;
  cmykDarken?: number;
};

type Plate = { margin: number; scale: number };

/** Pixels of the photo, centimetres of cloth, and the plate that the factory prints from. */
function area(
  [x, y, width, height]: readonly [number, number, number, number],
  [physicalPrintWidthCm, physicalPrintHeightCm]: readonly [number, number],
  plate?: Plate,
): PrintAreaConfig {
  const covered = plate && {
    x: x - plate.margin,
    y: y - plate.margin,
    width: width + 2 * plate.margin,
    height: height + 2 * plate.margin,
  };
  return {
    printAreaOriginalX: x,
    printAreaOriginalY: y,
    printAreaOriginalWidth: width,
    printAreaOriginalHeight: height,
    printAreaOriginalCoords: [
      [x, y],
      [x + width, y],
      [x + width, y + height],
      [x, y + height],
    ],
    physicalPrintWidthCm,
    physicalPrintHeightCm,
    calculateFactoryArea: covered,
    factoryPlate: covered &&
      plate && {
        widthPixels: covered.width * plate.scale,
        heightPixels: covered.height * plate.scale,
        dpi: 300,
      },
  };
}

const preset = (
  key: string,
  label: string,
  [left, top, w, h]: readonly [number, number, number, number],
  v: string,
): PlacementPreset => ({ key, label, frame: { left, top, w, h }, align: { v } });

const colour = (id: string, name: string, hex: string): Colour => ({ id, name, hex });
const WHITE = colour('white', bilingual('白色', 'White'), '#F0EFEC');
const BLACK = colour('black', bilingual('黑色', 'Black'), '#26262A');
const NAVY = colour('navy', bilingual('藏青色', 'Navy'), '#27395C');
const FRONT = ['front'] as const;
const BACK = ['back'] as const;
const BOTH = ['front', 'back'] as const;

export const PRODUCTS: Product[] = [
  {
    slug: 'tshirt',
    name: bilingual('纯棉 T 恤', 'T-shirt'),
    price: 89,
    costPrice: 42,
    sellingPoint: bilingual('260 克重磅棉，久洗不变形', '260 g cotton, keeps its shape'),
    colours: [WHITE, BLACK, NAVY],
    combos: [FRONT, BACK, BOTH],
    areas: {
      front: area([300, 391, 400, 500], [32, 40], { margin: 20, scale: 10 }),
      back: area([290, 351, 420, 525], [33.6, 42], { margin: 20, scale: 10 }),
    },
    overrides: { navy: { front: area([320, 411, 360, 450], [28.8, 36]) } },
    presets: [
      {
        // Where "Reset position" puts a picture, too.
        ...preset('chest', bilingual('胸前', 'Chest'), [0.14, 0.05, 0.72, 0.72], 'top'),
        isDefault: true,
      },
      preset('full', bilingual('满幅', 'Full'), [0.05, 0.05, 0.9, 0.9], 'center'),
      preset('left-chest', bilingual('左胸', 'Left chest'), [0.6, 0.1, 0.3, 0.2], 'center'),
    ],
    cmykDarken: 0.08,
  },
  {
    slug: 'hoodie',
    name: bilingual('连帽卫衣', 'Hoodie'),
    price: 169,
    costPrice: 88,
    sellingPoint: bilingual('380 克厚棉，冬天单穿也行', '380 g cotton, warm in winter'),
    colours: [colour('heather/grey', bilingual('花灰色', 'Heather grey'), '#B9BDC3'), BLACK],
    combos: [FRONT, BOTH],
    areas: {
      front: area([320, 531, 360, 360], [36, 36]),
      back: area([310, 500, 380, 456], [30, 36], { margin: 0, scale: 9 }),
    },
    photosBySide: true,
  },
  {
    slug: 'canvasbag',
    name: bilingual('帆布包', 'Tote bag'),
    price: 49,
    costPrice: 19,
    sellingPoint: bilingual(
      '运费 ¥8 起，装得下一台电脑和一棵白菜',
      'Shipping from ¥8. Holds a laptop and a cabbage',
    ),
    colours: [colour('natural', bilingual('本白色', 'Natural'), '#DCCBB0')],
    areas: { front: area([300, 640, 400, 400], [28, 28]) },
  },
  {
    slug: 'mug',
    name: bilingual('马克杯', 'Mug'),
    price: 39,
    costPrice: 15,
    sellingPoint: bilingual('运费 ¥8 起，可进洗碗机', 'Shipping from ¥8. Dishwasher safe'),
    colours: [WHITE, BLACK, NAVY],
    combos: [FRONT],
    areas: { front: area([176, 450, 380, 440], [7.6, 8.8]) },
  },
  {
    slug: 'cushion',
    name: bilingual('抱枕', 'Cushion'),
    price: 79,
    costPrice: 31,
    sellingPoint: null,
    colours: [WHITE],
    combos: [BOTH],
    areas: {
      front: area([250, 452, 500, 500], [40, 40]),
      // Its photo has twice the pixels.
      back: area([500, 904, 1000, 1000], [40, 40]),
    },
  },
  {
    slug: 'sticker',
    name: bilingual('贴纸', 'Sticker'),
    price: 9,
    costPrice: 2,
    sellingPoint: bilingual('运费 ¥8 起，满 ¥59 包邮', 'Shipping from ¥8, free from ¥59'),
    colours: [WHITE],
    combos: [FRONT],
    areas: { front: area([265, 457, 470, 470], [6, 6]) },
  },
];

const COMBO_NAMES: Record<string, string> = {
  front: bilingual('仅正面', 'Front only'),
  back: bilingual('仅背面', 'Back only'),
  'front-back': bilingual('正反两面', 'Front and back'),
};
const SIDE_NAMES = { front: bilingual('正面', 'Front'), back: bilingual('背面', 'Back') };

export function templateOf(product: Product): ProductTemplate {
  const { slug, price, costPrice, colours, areas, combos, presets, photosBySide } = product;
  const sides = BOTH.filter((side) => areas[side]);
  const draftImages = sides.flatMap((side) =>
    photosBySide
      ? [[side, productPhoto(slug, side, colours[0]!.id)]]
      : colours.map(({ id }) => [`${side}_${id}`, productPhoto(slug, side, id)]),
  );
  return {
    slug,
    name: product.name,
    canvasConfig: { defaultPrintAreas: areas, overrides: product.overrides },
    // Absent where the product has none, which the app must cope with.
    ...(combos && {
      printCombos: combos.map((surfaces) => ({
        key: surfaces.join('-'),
        displayName: COMBO_NAMES[surfaces.join('-')] ?? '',
        surfaces: [...surfaces],
        // One price for all, as the app names it before anybody chooses the sides.
        price,
        costPrice,
      })),
    }),
    surfaces: sides.map((key) => ({ key, displayName: SIDE_NAMES[key] })),
    colors: colours.map(({ id, name, hex }) => ({
      colorIdentifier: id,
      displayName: name,
      hexValue: hex,
      previewImageUrl: productPhoto(slug, 'front', id),
    })),
    draftImages: Object.fromEntries(draftImages),
    placementPresets: presets ? { front: presets } : {},
    cmykDarken: product.cmykDarken,
    proofLutUrl: null,
    price,
    costPrice,
    sellingPoint: product.sellingPoint,
  } as ProductTemplate;
}
