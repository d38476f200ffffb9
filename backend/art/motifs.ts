/** What a wish is about, as a drawing: somebody writes "一只橘猫", and a ginger cat is drawn. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { lightness, mix, visible } from './palette';
import { head } from './people';
import type { Guest, Sheet } from './sheet';
import { animal, both, type Clothes } from './styles/characters';
import { fruits, nature, roundBird } from './styles/nature';
import { thingColours, THINGS } from './styles/things';
import { circle, clipped, ellipse, fill, leaf, line, place, rect, star } from './svg';

/** Draws around the origin, within about 800 by 800. */
type Motif = (sheet: Sheet, wish: string) => string;

const INK = '#2B2430';
const CREAM = '#FFF8EC';
/**
 * Shared outline, spread into other options where a shape needs another width or a corner radius.
 */
const edge = { stroke: INK, strokeWidth: 13, strokeLinejoin: 'round' };

/**
 * A colour named in the wish replaces the usual fur of the animal. The first match wins, so a
 * black and white cat gets the black coat.
 */
const FURS: [RegExp, string][] = [
  [/橘|姜黄|ginger|orange/i, '#F6B35C'],
  [/黑|black/i, '#3D3A45'],
  [/白|white/i, '#FFF6E9'],
  [/灰|蓝猫|grey|gray/i, '#8A8F98'],
  [/棕|咖啡色|brown/i, '#8B5E3C'],
];
/**
 * One piece of clothing at most, decided by the order here: 冬天的生日 matches both 生日 and 冬, and the
 * party hat stands first.
 */
const CLOTHES: [RegExp, Clothes][] = [
  [/厨|做饭|cook|chef/i, 'toque'],
  [/领带|老板|上班|tie\b|boss/i, 'tie'],
  [/耳机|音乐|dj|headphones|music/i, 'headphones'],
  [/墨镜|太阳镜|酷|sunglasses|cool/i, 'sunglasses'],
  [/背包|书包|旅行|backpack|travel/i, 'backpack'],
  [/生日|派对|birthday|party/i, 'partyHat'],
  [/帽|冬|hat\b|cap\b|winter/i, 'beanie'],
  [/领结|绅士|bow/i, 'bow'],
  [/花|flower/i, 'flower'],
];
/**
 * Gives the value of the first pair whose expression matches, or undefined. The expressions must
 * not carry the `g` flag: `test` would then remember its position, and the same text could match
 * once and fail the next time.
 */
const found = <Value>(list: [RegExp, Value][], text: string) =>
  list.find(([words]) => words.test(text))?.[1];

/**
 * Holds the drawing functions themselves, filled while the module loads. `motifGuest` asks it by
 * identity, so a function wrapped or created anew for each call would not be recognised.
 */
const SOMEBODY = new Set<Motif | undefined>();
/**
 * The name picks the animal, and `fur` is its coat unless the wish names another: "a black cat"
 * turns `#F6B35C` into `#3D3A45`. The wish is read at drawing time, so one function serves every
 * wish about this animal.
 */
function beast(name: string, fur: string): Motif {
  const motif: Motif = ({ random, tones }, wish) => {
    const coat = found(FURS, wish) ?? fur;
    // Accents closer than 0.25 to the coat are dropped, or they would vanish on it; if that leaves
    // none, `visible` gives back all tones.
    const accent = random.pick(visible(tones, coat, 0.25));
    const { body, head } = animal(random, {
      name,
      fur: coat,
      accent,
      clothes: found(CLOTHES, wish) ?? 'nothing',
      holds: false,
    });
    return place({ y: -90, scale: 0.8 }, body + head);
  };
  SOMEBODY.add(motif);
  return motif;
}

/**
 * The colours are worked out before the drawing, with the same random source. Swapping the two
 * could change what a given seed draws.
 */
const thing =
  (name: keyof typeof THINGS): Motif =>
  (sheet) =>
    THINGS[name]!(thingColours(sheet.random, sheet), sheet.random);

/**
 * Takes nothing from the sheet: the colours are fixed by the entry in `DRAWN`, so a fruit keeps
 * them on whichever palette it lands.
 */
const fruit =
  (name: keyof ReturnType<typeof fruits>, colour: string, other = '#7A4A2B'): Motif =>
  () =>
    fruits({ colour, other, green: '#4F8F4A', ink: INK })[name]();

/** One of the styles, without its ground. */
const styled =
  (name: 'bouquet' | 'mushrooms' | 'butterfly' | 'koi'): Motif =>
  (sheet) =>
    place(
      { x: -400, y: -400 },
      nature[name].draw({ ...sheet, width: 800, height: 800, isPrint: true }),
    );

/**
 * Painted from back to front: hair and neck, the skin at the collar, the shirt, then the face. The
 * skin patch and the neckline use the same curve through 0 290, so no gap opens between them;
 * change one and the other has to follow.
 */
const person: Motif = ({ random, tones }) => {
  // The head takes its random values before the shirt does. Another order would give other people
  // for the same seeds.
  const { behind, front, skin } = head(random);
  const shirt = random.pick(tones);
  return place(
    { y: -60, scale: 0.98 },
    behind,
    fill('M-70 226Q0 290 70 226Z', skin),
    fill('M-290 460Q-280 240 -70 226Q0 290 70 226Q280 240 290 460Z', shirt),
    front,
  );
};

// `beast` registers its own drawings; this one is made without it and has to be added by hand.
SOMEBODY.add(person);

const mountains: Motif = ({ cool, warm }, wish) => {
  // The defaults are needed on cloth: `onCloth` can leave three tones, of which two count as warm
  // and one as cool, and `near` then has no colour of its own.
  const [far = '#5B8E7D', near = '#2E6F95'] = cool;
  // Present for any palette with tones, as the warm half is rounded up: of three tones it gets
  // two.
  const tent = warm[0]!;
  // Mountain and camping words lead to the same drawing, so the wish is tested once more to decide
  // on the tent.
  const withTent = /帐篷|露营|营地|tent|camp/i.test(wish);
  // Later shapes cover earlier ones: the sun goes behind the peaks, the snow on them, the meadow
  // over their feet and the tent in front.
  return (
    circle(170, -210, 92, warm[1] ?? '#F2A541', edge) +
    fill('M-390 230L-150 -250L20 60L130 -120L390 230Z', far, edge) +
    fill('M-150 -250L-212 -126L-160 -92L-118 -130L-82 -96L-74 -118Z', CREAM, edge) +
    fill('M130 -120L78 -34L124 -10L164 -40L196 -28Z', CREAM, edge) +
    fill('M-390 230Q-200 150 0 200T390 230Q300 330 0 330T-390 230Z', mix(near, far, 0.5), edge) +
    (withTent
      ? fill('M-150 270L0 30L150 270Z', tent, edge) +
        fill('M-46 270L0 110L46 270Z', INK) +
        line('M0 30V-14', INK, 13) +
        fill('M0 -14H66L48 8L66 30H0Z', CREAM, { ...edge, strokeWidth: 9 })
      : '')
  );
};

const pines: Motif = ({ cool }) => {
  const [leafy = '#3C8D66', water = '#9CC5E8'] = cool;
  // Three triangles, each wider and lower than the one before. Row 0 spans -330 to -150 with half
  // a width of 92, row 2 spans -162 to 2 with 144. Each starts above the base of the previous row,
  // so the tree has no gaps.
  const pine = (x: number, y: number, size: number) =>
    place(
      { x, y, scale: size },
      rect(-18, 0, 36, 90, '#8A5A3A', edge),
      ...[0, 1, 2].map((row) =>
        fill(
          `M0 ${-330 + row * 84}L${92 + row * 26} ${-150 + row * 76}H${-92 - row * 26}Z`,
          leafy,
          edge,
        ),
      ),
    );
  // The lake has to come after the trees: the trunk of the middle one ends at 120 + 90 × 1.1 =
  // 219, below the upper edge of the water at 260 - 92 = 168.
  return (
    pine(-220, 90, 0.86) +
    pine(230, 80, 0.78) +
    pine(20, 120, 1.1) +
    ellipse(0, 260, 380, 92, mix(water, CREAM, 0.25), edge) +
    line('M-190 236H-40M40 268H230M-120 300H60', CREAM, 15)
  );
};

const waves: Motif = ({ cool, warm }) => {
  const [deep = '#2E6F95', light = '#9CC5E8'] = cool;
  // `y` moves the whole wave, crest and base alike; the body is closed by a flat base 150 below
  // it.
  const wave = (y: number, colour: string) =>
    fill(
      `M-390 ${y + 60}Q-330 ${y - 90} -210 ${y - 70}Q-120 ${y - 40} -150 ${y + 20}Q-60 ${y - 110} 60 ${y - 70}Q140 ${y - 30} 110 ${y + 20}Q200 ${y - 100} 390 ${y - 10}V${y + 150}H-390Z`,
      colour,
      edge,
    );
  // The sun reaches down to -150 + 180 = 30 and is partly covered by the pale wave, whose lower
  // part the deep one then covers in turn.
  return (
    circle(60, -150, 180, warm[0]!, edge) +
    wave(20, mix(light, CREAM, 0.2)) +
    wave(130, deep) +
    line('M-300 160Q-250 110 -200 140M-20 150Q40 100 90 134M220 170Q270 130 320 160', CREAM, 14)
  );
};

/**
 * The envelope is placed after the bird and so lies over it. `cool[0]` exists because palettes
 * here have at least three tones, and the cool half then gets at least one.
 */
const pigeon: Motif = ({ warm, cool }) =>
  place(
    { scale: 1.75, y: 6 },
    roundBird('#C9D3DC', mix(cool[0]!, '#8FA3B5', 0.5), INK),
    place(
      { x: 214, y: -34, turn: -8 },
      rect(-62, -6, 124, 84, CREAM, { ...edge, strokeWidth: 8, rx: 6 }),
      line('M-58 0L0 42L58 0', INK, 7),
      circle(0, 44, 15, warm[0]!),
    ),
  );

/**
 * The outer arc of radius 300 takes the long way round, and the inner one bulges back into the
 * disc to leave a crescent. The tips are about 488 apart, more than twice 240, so SVG enlarges the
 * inner arc until it just reaches both.
 */
const moon: Motif = ({ warm }) =>
  fill(
    'M70 -300A300 300 0 1 0 300 130A240 240 0 0 1 70 -300Z',
    mix(warm[0]!, '#FFD95A', 0.6),
    edge,
  ) +
  line('M-150 20q34 30 68 0M-90 120q44 40 96 8', INK, 13) +
  place({ x: 250, y: -170 }, fill(star(5, 74, 34), '#FFD95A', edge)) +
  place({ x: 160, y: -20 }, fill(star(5, 40, 18), CREAM, edge));

/**
 * The disc of 230 hides the middle of the star, whose inner corners lie at 280, so that only the
 * rays show around it.
 */
const sun: Motif = ({ warm }) =>
  fill(star(16, 390, 280), warm[0]!, edge) +
  circle(0, 0, 230, '#FFD95A', edge) +
  both(circle(84, -20, 20, INK) + ellipse(140, 46, 36, 22, '#F79AA0')) +
  line('M-50 50Q0 104 50 50', INK, 14);

const heart: Motif = ({ warm }) =>
  fill(
    'M0 330Q-420 60 -350 -170Q-300 -330 -140 -300Q-40 -280 0 -180Q40 -280 140 -300Q300 -330 350 -170Q420 60 0 330Z',
    warm[0]!,
    edge,
  ) + line('M-270 -110Q-250 -220 -160 -226', CREAM, 28);

const starry: Motif = ({ warm }) =>
  fill(star(5, 380, 176), mix(warm[0]!, '#FFD95A', 0.7), edge) +
  both(circle(70, -10, 19, INK) + ellipse(120, 46, 30, 18, '#F79AA0')) +
  line('M-36 50Q0 90 36 50', INK, 13);

/**
 * The pot comes last because the stem runs down to 60, behind the rim that covers 20 to 94.
 */
const sprout: Motif = ({ cool, warm }) =>
  line('M0 60V-150', INK, 17) +
  both(place({ y: -140, turn: 56 }, fill(leaf(270, 96), mix(cool[0]!, '#6BAA5B', 0.5), edge))) +
  fill('M-190 40H190L140 330H-140Z', warm[0]!, edge) +
  rect(-216, 20, 432, 74, mix(warm[0]!, CREAM, 0.3), { rx: 18, ...edge });

/** Words for what is drawn here. Those that stand first win: a cat with a backpack is a cat. */
const DRAWN: [RegExp, Motif][] = [
  [/熊猫|熊貓|panda/i, beast('panda', '#FFFFFF')],
  [/猫|貓|喵|\bcats?\b|kitten|kitty/i, beast('cat', '#F6B35C')],
  [/柯基|corgi/i, beast('corgi', '#E8A04E')],
  [/柴犬|秋田|shiba/i, beast('shiba', '#E9A45B')],
  [
    /狗|犬|汪|金毛|泰迪|拉布拉多|腊肠|\b(dogs?|puppy|puppies|dachshund|retriever|poodle|terrier|husky|beagle)\b/i,
    beast('dog', '#D9A066'),
  ],
  [/仓鼠|倉鼠|老鼠|鼠|hamster|mouse/i, beast('hamster', '#F0B56B')],
  [/兔|rabbit|bunny/i, beast('rabbit', '#F8D9DC')],
  [/狐|\bfox/i, beast('fox', '#F08A3C')],
  [/考拉|koala/i, beast('koala', '#A9B4C2')],
  [/熊|\bbears?\b/i, beast('bear', '#B9794B')],
  [/蛙|frog/i, beast('frog', '#8CC152')],
  [/猪|豬|\bpigs?\b/i, beast('pig', '#F9B9C0')],
  [/老虎|虎|tiger/i, beast('tiger', '#F7A531')],
  [/牛(?!奶|油|仔|肉)|\bcows?\b/i, beast('cow', '#FFFFFF')],
  [/企鹅|企鵝|penguin/i, beast('penguin', '#2F4A73')],
  [/小鸡|小鸭|鸭|鴨|chick|duck/i, beast('chick', '#FFD95A')],
  [/鸽|鴿|鸟|鳥|麻雀|pigeon|\bbirds?\b|dove/i, pigeon],
  [/锦鲤|錦鯉|金鱼|\bkoi\b|goldfish/i, styled('koi')],
  [/蝴蝶|butterfl/i, styled('butterfly')],
  [/蘑菇|菌|mushroom/i, styled('mushrooms')],
  [/露营|帐篷|帳篷|雪山|山|登高|tent|camp|mountain|\bhills?\b|hik/i, mountains],
  [/松|树林|樹|森林|湖|pine|forest|\blake|\btrees?\b/i, pines],
  [/海浪|浪|海|冲浪|\bwaves?\b|\bsea\b|ocean|surf|beach/i, waves],
  [/奶茶|珍珠|boba|bubble tea|milk tea/i, thing('boba')],
  [/咖啡|拿铁|coffee|latte/i, thing('coffee')],
  [/拉面|拉麵|面条|牛肉面|ramen|noodle/i, thing('ramen')],
  [/冰淇淋|冰激凌|雪糕|ice.?cream/i, thing('icecream')],
  [/蛋糕|cake/i, thing('cake')],
  [/包子|饺子|馒头|点心|dumpling|\bbao\b/i, thing('bao')],
  [/磁带|卡带|cassette|mixtape/i, thing('cassette')],
  [/相机|摄影|拍照|camera|photograph/i, thing('camera')],
  [/收音机|电台|radio/i, thing('radio')],
  [/摩托|电动车|小电驴|scooter|moped/i, thing('scooter')],
  [/房车|面包车|自驾|\bvan\b|road.?trip/i, thing('van')],
  [/宇航员|太空人|astronaut/i, thing('astronaut')],
  [/西瓜|watermelon/i, fruit('watermelon', '#EF4B56')],
  [/樱桃|櫻桃|cherr/i, fruit('cherries', '#D72638')],
  [/草莓|strawberr/i, fruit('strawberry', '#E8394A')],
  [/牛油果|avocado/i, fruit('avocado', '#F2A541')],
  [/梨|\bpears?\b/i, fruit('pear', '#D9C24A')],
  [/橘子|橙|柚|\boranges?\b|水果|fruit/i, fruit('orange', '#F49A2E')],
  [/花|玫瑰|郁金香|flower|bouquet|rose|tulip/i, styled('bouquet')],
  [/月|moon/i, moon],
  [/太阳|太陽|晴|\bsun\b|sunny/i, sun],
  [/星|\bstars?\b/i, starry],
  [/爱|愛|心|love|heart/i, heart],
  [/芽|植物|盆栽|绿植|plant|sprout/i, sprout],
  [
    /人|女孩|男孩|姑娘|妈|爸|奶奶|爷爷|外婆|朋友|宝宝|people|person|woman|\bman\b|girl|boy|mother|father|mum|mom|dad|friend|grand/i,
    person,
  ],
];

/** Chinese words for signs of the icon set, whose English names are the words themselves. */
const ICONS: [RegExp, string][] = Object.entries({
  Guitar: '吉他|乐队',
  MusicNotes: '音乐|唱歌|合唱|歌',
  PianoKeys: '钢琴',
  VinylRecord: '唱片|黑胶',
  Microphone: '话筒|麦克风|播客',
  BookOpen: '书|读|阅读|诗',
  PenNib: '写作|钢笔|书法',
  PaintBrush: '画画|绘画|美术',
  Bicycle: '自行车|单车|骑行',
  Sneaker: '跑步|跑|马拉松|鞋',
  Barbell: '健身|举铁|撸铁',
  PersonSimpleSwim: '游泳',
  PersonSimpleTaiChi: '瑜伽|太极',
  PersonSimpleSki: '滑雪',
  Basketball: '篮球',
  SoccerBall: '足球',
  TennisBall: '网球',
  Racquet: '羽毛球',
  PingPong: '乒乓',
  Volleyball: '排球',
  GameController: '游戏|电竞',
  DiceFive: '桌游|骰子',
  PuzzlePiece: '拼图',
  FilmSlate: '电影|观影',
  Popcorn: '爆米花',
  CookingPot: '火锅|做饭|锅|汤',
  Campfire: '篝火',
  Fire: '火',
  Pizza: '披萨',
  Hamburger: '汉堡',
  BowlFood: '饭|米',
  Onigiri: '饭团|寿司',
  Bread: '面包|烘焙',
  Cookie: '饼干',
  Egg: '鸡蛋|蛋',
  Pepper: '辣',
  Carrot: '萝卜|蔬菜',
  Shrimp: '虾',
  Fish: '鱼|魚|钓',
  BeerStein: '啤酒|干杯',
  Wine: '红酒|葡萄酒|酒',
  TeaBag: '茶',
  Horse: '马|馬',
  Butterfly: '昆虫',
  BugBeetle: '甲虫|虫',
  PawPrint: '宠物|爪',
  Bone: '骨头',
  Rocket: '火箭|太空',
  Planet: '星球|宇宙|行星',
  FlyingSaucer: '飞碟|外星',
  Robot: '机器人|AI',
  Airplane: '飞机|旅行|出发',
  Train: '火车|高铁|地铁',
  Car: '汽车|车',
  Sailboat: '帆船|船',
  Lighthouse: '灯塔',
  Compass: '指南针|探险',
  Island: '岛',
  TreePalm: '椰',
  Cactus: '仙人掌',
  Leaf: '叶',
  Clover: '幸运|四叶草',
  Snowflake: '雪|冬',
  CloudRain: '雨',
  Umbrella: '伞',
  Cloud: '云',
  Rainbow: '彩虹',
  Lightning: '闪电|电',
  House: '家|房子',
  Storefront: '店',
  Buildings: '城市|大楼',
  Key: '钥匙',
  Lamp: '灯',
  Alarm: '闹钟|早起',
  Armchair: '沙发|椅',
  Bed: '床|睡',
  Yarn: '毛线|编织|钩针',
  Scissors: '剪刀|手工|裁缝',
  Hammer: '木工|锤',
  Code: '程序|代码',
  Laptop: '电脑|加班',
  Atom: '科学|物理',
  Flask: '化学|实验',
  GraduationCap: '毕业|学校|班',
  Trophy: '冠军|奖',
  Crown: '皇冠|国王|女王',
  Gift: '礼物',
  Balloon: '气球',
  Envelope: '信',
  Ghost: '幽灵|鬼',
  Skull: '骷髅',
  Alien: '怪兽',
  Baby: '婴儿|娃',
  Smiley: '笑|开心',
  Eyeglasses: '眼镜',
  TShirt: '衣服',
  Sword: '剑|武侠',
  Money: '钱|发财',
} satisfies Record<string, string>).map(([name, words]) => [new RegExp(words), name]);

/**
 * Relative to the folder of this module, so moving it means changing the path. `icon` treats a
 * failed read as an unknown name, and a wrong path would therefore show up only as missing
 * drawings.
 */
const FOLDER = join(__dirname, '../../node_modules/phosphor-react-native/lib/commonjs/defs');
/** Names of signs that are everyday words of a sentence as well. */
const NO_MOTIF =
  /^(at|list|path|plus|minus|export|share|function|play|repeat|record|option|record|note|link|lasso|user|users|person|empty|command|control|subtract|exclude|equals|union|question|screen|target|view|table|rows|stack|text|one|two|three|four|five|six|seven|eight|nine|zero)$/i;

/** A sign of the icon set, coloured like the other drawings; nothing if there is none of the name. */
function icon(name: string): Motif | undefined {
  // The definition is read as text and its path data is cut out; the module itself is never run.
  // Nothing is kept between calls, so each lookup reads from disk again.
  let source: string;
  try {
    source = readFileSync(join(FOLDER, `${name}.js`), 'utf8');
  } catch {
    // The ordinary outcome for a word that names no sign; `iconFor` then goes on to its next
    // candidate.
    return undefined;
  }
  const shapes = (weight: string) => {
    // If the weight is missing, `from` is -1 and the slice begins at the last character, so no
    // path is found and the list is empty.
    const from = source.indexOf(`['${weight}'`);
    const until = source.indexOf(`})]`, from);
    // The space before `d` keeps longer keys that end in the same letter, such as `id`, from
    // matching.
    return [...source.slice(from, until).matchAll(/ d: "([^"]+)"/g)].map(([, d]) => d!);
  };
  // Only the first duotone path becomes the coloured area. It may be undefined, in which case the
  // drawing goes without one.
  const [area] = shapes('duotone');
  const lines = shapes('thin').join('');
  const solid = shapes('fill').join('');
  // From here on only the extracted paths are needed, so drawing does not touch the disk.
  return ({ random, tones, ground }) => {
    const [colour, second] = random.mixed(visible(tones, ground, 0.15));
    const pale = mix(second, CREAM, 0.7);
    // The sign's middle at 128 becomes 384 at three times the size, which the shift moves to the
    // origin. A pale silhouette lies under the coloured area, and the lines go on top. Colours
    // darker than 0.3 get 30% cream, or the dark lines would be lost on them: `#3E1014` has a
    // lightness of about 0.12 and becomes `#785655`.
    return place(
      { x: -384, y: -384, scale: 3 },
      fill(solid, pale, { stroke: pale, strokeWidth: 4 }),
      area ? fill(area, lightness(colour) < 0.3 ? mix(colour, CREAM, 0.3) : colour) : '',
      fill(lines, INK),
    );
  };
}

function iconFor(wish: string): Motif | undefined {
  // These words are matched with their case, as the expressions have no flags: "AI" counts and
  // "ai" does not. A match here settles the answer, and the English words are no longer tried.
  const named = found(ICONS, wish);
  if (named) return icon(named);
  // "An old lighthouse" names one at its end, "a lighthouse by the sea" does not.
  for (const word of wish.match(/[a-z]{3,}/gi) ?? []) {
    // Such words do have a sign of their name, or could have, but in a sentence they rarely mean
    // it.
    if (NO_MOTIF.test(word)) continue;
    // Drops one final "s" unless another stands before it: "bicycles" becomes "bicycle", while
    // "glass" stays whole.
    const singular = word.replace(/(?<=[^s])s$/i, '');
    for (const form of [word, singular]) {
      // Files are named with a capital first letter, so "LIGHTHOUSE" is looked up as "Lighthouse".
      // The word as written is tried before its singular. Names made of two words, such as
      // `BookOpen`, are reached through `ICONS`.
      const drawn = icon(form[0]!.toUpperCase() + form.slice(1).toLowerCase());
      if (drawn) return drawn;
    }
  }
  return undefined;
}

/**
 * Own drawings go before icons, so a cat on a bicycle is a cat, and the disk is read only when no
 * expression in `DRAWN` matches.
 */
const motifNamed = (words: string) => found(DRAWN, words) ?? iconFor(words);

/** "Grandma's bicycle" is a bicycle, and so is 外婆的自行车; only then does the owner count. */
const motifFor = (wish: string): Motif | undefined =>
  motifNamed(wish.replace(/\p{L}+['’]s\s|[^\s，。、]+的/gu, '')) ?? motifNamed(wish);

/** A drawing of what the words name, around the origin and about 800 wide; nothing if unknown. */
export function motifOf(wish: string): ((sheet: Sheet) => string) | undefined {
  // For "my cat's nature" the first search sees "my nature" and finds nothing; the second sees the
  // whole wish and finds the cat.
  const motif = motifFor(wish);
  // The drawing gets the whole wish, not the shortened one. For 黑色的猫 the search drops 黑色的 and
  // finds the cat, and the coat still turns black because `beast` reads the full text.
  return motif && ((sheet) => motif(sheet, wish));
}

/** Animals and people look out of a round picture, and things lie within it. */
export function motifGuest(wish: string, sheet: Sheet): Guest | undefined {
  const drawn = motifOf(wish)?.(sheet);
  if (!drawn) return undefined;
  // Searches again because `motifOf` returns a wrapper, which is not in the set. Animals and
  // people come from constants, so the second search yields the very function that was registered.
  const isSomebody = SOMEBODY.has(motifFor(wish));
  return {
    isPhoto: false,
    // With a radius of 230, a thing is drawn at half its size and its 400 units from the middle
    // become 200, inside the circle. Somebody in a round picture is larger, radius / 290, and
    // moved down by 0.32 of the radius; what reaches beyond the circle is cut off. When free, the
    // whole figure is shown at radius / 440 without clipping.
    draw: (radius, isFree) =>
      isSomebody && !isFree
        ? clipped(
            circle(0, 0, radius, 'black'),
            place({ y: radius * 0.32, scale: radius / 290 }, drawn),
          )
        : place({ scale: radius / (isSomebody ? 440 : 460) }, drawn),
  };
}
