/** What pictures show, by the words with which people look for it. */
import { toTraditional } from '../core/traditional';
import { isStyleName, subjectOf, type StyleName } from './artwork';
import type { Product } from './garments';
import { partsOf } from './pictures';

/**
 * Chinese and English words stand in one string, since `shownOn` returns a single text to search
 * in. The `Record` type makes a new product fail to compile until it has words here.
 */
const PRODUCTS: Record<Product, string> = {
  tee: 'T恤 短袖 衣服 tee T-shirt tshirt shirt',
  hoodie: '卫衣 帽衫 衣服 hoodie sweatshirt',
  tote: '帆布包 帆布袋 包包 tote bag',
  cap: '棒球帽 帽子 cap hat',
  mug: '马克杯 水杯 杯子 mug cup',
  cushion: '抱枕 靠枕 cushion pillow',
};

/**
 * General words for a style. What differs from seed to seed belongs into `SUBJECTS`, or a search
 * for a cat would find every mascot.
 */
const STYLES: Record<StyleName, string> = {
  mascot: '动物 宠物 animal pet',
  monster: '怪兽 怪物 monster',
  cubist: '脸 人像 face portrait',
  smiley: '笑脸 微笑 smiley smile',
  bauhaus: '几何 圆 方块 geometric shapes circle square',
  poster: '文字 海报 words poster lettering',
  groovy: '复古 七零年代 retro seventies',
  riso: '几何 圆点 孔版 riso print dots',
  badge: '徽章 户外 露营 badge outdoor camping',
  midcentury: '叶子 几何 装饰画 leaf leaves shapes',
  aura: '渐变 光 gradient light aura',
  repeat: '图案 花纹 pattern',
  bouquet: '花 花束 花朵 鲜花 植物 flower bouquet plant',
  cutouts: '叶子 植物 剪纸 leaf leaves plant',
  mushrooms: '蘑菇 植物 森林 mushroom forest',
  butterfly: '蝴蝶 昆虫 butterfly butterflies insect',
  koi: '锦鲤 鲤鱼 鱼 好运 koi fish luck',
  birds: '鸟 小鸟 动物 bird animal',
  fruit: '水果 夏天 fruit summer',
  sunset: '日落 夕阳 太阳 sunset sun',
  'ink-mountains': '山 山水 水墨 风景 mountain hill ink landscape',
  village: '小镇 村庄 房子 山坡 风景 village house hill landscape',
  city: '城市 夜景 月亮 city night moon skyline',
  waves: '海 海浪 大海 太阳 sea ocean wave',
  desert: '沙漠 仙人掌 desert cactus cacti',
  window: '窗 窗台 植物 window plant',
  thing: '',
  stickers: '贴纸 sticker',
  planets: '星球 行星 宇宙 星空 planet space universe stars',
  arcana: '塔罗 塔罗牌 tarot card',
  pixels: '像素 游戏 pixel game',
  papercut: '剪纸 窗花 papercut',
  sketch: '盆栽 植物 线稿 pot plant sketch',
};

/** Where pictures of one style show different things. */
const SUBJECTS: Record<string, string> = {
  cat: '猫 猫咪 小猫 cat kitten',
  bear: '熊 小熊 bear',
  panda: '熊猫 panda',
  rabbit: '兔子 小兔 rabbit bunny',
  shiba: '狗 小狗 柴犬 dog puppy shiba',
  frog: '青蛙 frog',
  pig: '猪 小猪 pig',
  tiger: '老虎 tiger',
  koala: '考拉 koala',
  cow: '牛 奶牛 cow',
  penguin: '企鹅 penguin',
  chick: '小鸡 chick chicken',
  orange: '橙子 橘子 orange',
  pear: '梨 pear',
  watermelon: '西瓜 watermelon',
  cherries: '樱桃 cherry cherries',
  avocado: '牛油果 avocado',
  strawberry: '草莓 strawberry strawberries',
  ramen: '拉面 面条 美食 ramen noodles food',
  boba: '奶茶 珍珠奶茶 美食 boba bubble milk tea food',
  icecream: '冰淇淋 雪糕 美食 ice cream food',
  cake: '蛋糕 生日 美食 cake birthday food',
  bao: '包子 美食 bao bun dumpling food',
  coffee: '咖啡 coffee',
  cassette: '磁带 音乐 复古 cassette tape music retro',
  camera: '相机 摄影 复古 camera photography retro',
  radio: '收音机 音乐 复古 radio music retro',
  scooter: '摩托车 电动车 scooter',
  van: '房车 旅行 van camper travel',
  astronaut: '宇航员 太空 astronaut space',
  'THE MOON': '月亮 moon',
  'THE SUN': '太阳 sun',
  'THE EYE': '眼睛 eye',
  'THE HAND': '手 hand',
  'THE STAR': '星星 star',
  'THE CUP': '圣杯 cup',
};

/** By the address of a picture that is drawn here; of others nobody knows. */
export function shownOn(address = ''): string {
  // Drops the host, then splits the rest: `/pictures/art/koi/3/1200x1600.jpg` becomes `art`,
  // `koi`, `3`, `1200x1600`. An address without `/pictures/` ends as one empty part and so has no
  // style.
  const [kind, ...parts] = partsOf(/\/pictures\/.+/.exec(address)?.[0] ?? '');
  // Only a product has its own name before the style. The others get an empty one put in front, so
  // that style and seed are read from the same positions.
  const [product, style = '', seed = ''] = kind === 'product' ? parts : ['', ...parts];
  if (!isStyleName(style)) return '';
  const [name = ''] = product!.split('.');
  // The subject comes from the same style and seed that the drawing gets, so the words match the
  // picture. A lookup without an entry gives undefined, as for an artwork that is on no product,
  // and is filtered out below.
  const words = [PRODUCTS[name as Product], STYLES[style], SUBJECTS[subjectOf({ style, seed })]];
  const text = words.filter(Boolean).join(' ');
  // The text comes in both scripts, so that a search in simplified or in traditional characters
  // finds it.
  return `${text} ${toTraditional(text)}`;
}
