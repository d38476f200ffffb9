/** What can be sold, with everything that its products have in common. */
import type { ClothColour, Product as Drawing } from '../art/garments';
import { bilingual } from '../core/wording';

export const ONE_SIZE = bilingual('均码', 'One size');

export type Blank = {
  /** The category's key, its name and its slug. */
  category: readonly [key: string, label: string, slug: string];
  drawing: Drawing;
  /** As it stands behind the name of a design. */
  name: string;
  /** In fen. */
  price: number;
  /** The largest sizes take more cloth. */
  dearer?: Record<string, number>;
  sizes: readonly string[];
  materials: readonly string[];
  colours: readonly ClothColour[];
  params: { label: string; value: string }[];
};

/** Lines such as "版型 宽松 = Fit Relaxed", where the first word is the label. */
const params = (lines: string) =>
  lines
    .trim()
    .split('\n')
    .map((line) => {
      const [inChinese = '', inEnglish = ''] = line.trim().split(' = ');
      const half = (text: string) => [text.split(' ')[0]!, text.slice(text.indexOf(' ') + 1)];
      const [[label, value], [labelInEnglish, valueInEnglish]] = [half(inChinese), half(inEnglish)];
      return {
        label: bilingual(label!, labelInEnglish!),
        value: bilingual(value!, valueInEnglish!),
      };
    });

const WEARABLE = ['S', 'M', 'L', 'XL', '2XL'] as const;
const NO_CHOICE = ['DEFAULT'] as const;

const TEE = {
  drawing: 'tee',
  sizes: WEARABLE,
  dearer: { '2XL': 10_00 },
  materials: NO_CHOICE,
  colours: ['white', 'black', 'navy', 'sand', 'moss', 'brick', 'sky', 'grey', 'rose'],
} as const;

export const BLANKS = {
  tee: {
    ...TEE,
    category: ['T_SHIRT', bilingual('T 恤', 'T-shirt'), 'tshirt'],
    name: bilingual('重磅 T 恤', 'Heavyweight tee'),
    price: 99_00,
    params: params(`
      面料 260 克纯棉 = Fabric 260 g cotton
      版型 宽松落肩 = Fit Relaxed, dropped shoulder
      领型 罗纹圆领 = Neck Ribbed crew
      印花 数码直喷 = Print Direct to garment
      洗涤 反面冷水机洗，不可漂白 = Care Cold machine wash inside out, do not bleach`),
  },
  croptee: {
    ...TEE,
    category: ['CROP_TEE', bilingual('短款 T 恤', 'Crop tee'), 'croptee'],
    name: bilingual('短款 T 恤', 'Crop tee'),
    price: 89_00,
    params: params(`
      面料 220 克纯棉 = Fabric 220 g cotton
      版型 修身短款 = Fit Slim, cropped`),
  },
  hoodie: {
    category: ['HOODIE', bilingual('卫衣', 'Hoodie'), 'hoodie'],
    drawing: 'hoodie',
    name: bilingual('连帽卫衣', 'Hoodie'),
    price: 199_00,
    dearer: { '2XL': 15_00 },
    sizes: WEARABLE,
    materials: ['COTTON', 'FLEECE'],
    colours: ['grey', 'black', 'sand', 'navy', 'moss'],
    params: params(`
      面料 380 克棉 = Fabric 380 g cotton
      版型 宽松 = Fit Relaxed
      帽子 双层，带抽绳 = Hood Double layer, drawstring
      洗涤 冷水机洗，低温烘干 = Care Cold machine wash, tumble dry low`),
  },
  tote: {
    category: ['CANVAS_BAG', bilingual('帆布包', 'Tote bag'), 'canvasbag'],
    drawing: 'tote',
    name: bilingual('帆布包', 'Tote bag'),
    price: 59_00,
    sizes: [ONE_SIZE],
    materials: NO_CHOICE,
    colours: ['sand', 'white', 'black'],
    params: params(`
      面料 12 安帆布 = Fabric 12 oz canvas
      大小 38 × 42 厘米 = Measures 38 × 42 cm
      内袋 拉链内袋一个 = Pocket One, with a zip`),
  },
  cap: {
    category: ['CAP', bilingual('棒球帽', 'Cap'), 'cap'],
    drawing: 'cap',
    name: bilingual('棒球帽', 'Cap'),
    price: 69_00,
    sizes: [ONE_SIZE],
    materials: NO_CHOICE,
    colours: ['moss', 'black', 'sand', 'navy'],
    params: params(`
      面料 水洗棉 = Fabric Washed cotton
      头围 56–60 厘米，可调节 = Fits 56–60 cm, adjustable`),
  },
  mug: {
    category: ['MUG', bilingual('马克杯', 'Mug'), 'mug'],
    drawing: 'mug',
    name: bilingual('马克杯', 'Mug'),
    price: 39_00,
    sizes: [bilingual('350 毫升', '350 ml')],
    materials: NO_CHOICE,
    colours: ['white', 'black'],
    params: params(`
      材质 高温白瓷 = Material High-fired porcelain
      容量 350 毫升 = Capacity 350 ml
      可用 微波炉、洗碗机 = Suits Microwave and dishwasher`),
  },
} satisfies Record<string, Blank>;
export type BlankName = keyof typeof BLANKS;

/** Materials by their key, with what people should know of them. */
export const MATERIALS = [
  ['COTTON', bilingual('纯棉', 'Cotton'), bilingual('柔软透气', 'Soft and airy')],
  [
    'FLEECE',
    bilingual('加绒', 'Fleece'),
    bilingual('内里磨毛，保暖不闷', 'Brushed inside, warm but airy'),
  ],
  [
    'CANVAS',
    bilingual('帆布', 'Canvas'),
    bilingual('12 安帆布，结实耐磨', '12 oz canvas, made to last'),
  ],
  ['LINEN', bilingual('棉麻', 'Linen blend'), ''],
  ['DEFAULT', bilingual('常规', 'Standard'), undefined],
] as const;

const COLOUR_NAMES: Record<ClothColour, string> = {
  white: bilingual('本白', 'Off-white'),
  black: bilingual('炭黑', 'Charcoal'),
  grey: bilingual('雾灰', 'Mist grey'),
  navy: bilingual('藏青', 'Navy'),
  sand: bilingual('燕麦', 'Oatmeal'),
  moss: bilingual('苔绿', 'Moss'),
  rose: bilingual('藕粉', 'Dusty rose'),
  sky: bilingual('晴空蓝', 'Sky'),
  brick: bilingual('砖红', 'Brick'),
};
export const colourName = (colour: ClothColour): string => COLOUR_NAMES[colour];
