/*
 * Keeps the gallery's templates in memory and answers the routes that list, show and match them. A
 * hand-written list and one generated entry per art style are merged into a single map keyed by
 * id, and seed can add more. The routes read that shared map: listing leaves out retired
 * templates, while looking one up by id still finds them. A template sent out in full passes
 * through answer, which swaps the internal style for a drawn cover. Wording is Chinese, paired
 * with English by its exact text, so the pairs must stay in step with the strings they translate.
 */
import { z } from 'zod';

import type { GalleryTemplate, TemplateInput } from '../../src/features/gallery/templates/schema';
import type { GalleryWork } from '../../src/features/gallery/works/schema';
import { STYLE_NAMES, type StyleName } from '../art/artwork';
import { artPicture } from '../art/pictures';
import { hash } from '../art/random';
import { ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByCursor } from '../core/paging';
import { Refusal } from '../core/refusal';
import { bilingual, bilingualLines, inEnglish } from '../core/wording';
import { SUBJECTS } from './subjects';
import { createAssets } from './user-assets';

/**
 * The server's own record. answer turns style into a cover and retired into isAvailable; the other
 * fields go out as they are, so a field added here also reaches clients unless answer takes it
 * out.
 */
export type Template = {
  id: string;
  /**
   * Decides where a template turns up: the popular list takes PROMPT alone, and matching pulls
   * PROMPT forward. The entries made from art styles are STYLE_REF.
   */
  kind: 'PROMPT' | 'STYLE_REF' | 'SKILL';
  title: string;
  description: string;
  /** What its results look like. */
  style: StyleName;
  /**
   * A key from FAMILIES, such as 'retro'. Hand-written templates leave it out, so a list filtered
   * by family skips them.
   */
  styleFamily?: string;
  /**
   * A placeholder in promptTemplate names an input by its id, as {{ wish }} does, so rename both
   * together, and in the English line too. The list may be empty.
   */
  inputs: TemplateInput[];
  defaultAspectRatio: string;
  /**
   * Also the key to its English version. It may be missing: the postcard template has none.
   */
  promptTemplate?: string;
  editablePrompt?: string;
  /**
   * Keyed by input id. The window template sets place to '傍晚的海边' here, apart from the "海" written
   * inside its prompt.
   */
  promptMeta?: { promptSlotDefaults: Record<string, string> };
  hidePromptEditor?: boolean;
  /** In credits, where it is not the usual. */
  cost?: number;
  /** Still known, but it makes nothing any more. */
  retired?: boolean;
};

/**
 * The ratio of 1 makes it square. The seed asks for a particular picture within the style: the
 * stamps pass 'stamp', and matching passes the asset's id.
 */
const thumbnail = (style: StyleName, seed: string) => artPicture({ style, seed }, 1).url;

/**
 * Builds the input for a main subject, which can be written or given as a picture. The id is
 * fixed, so a template can hold one of these at most, and prompts refer to it as {{ subject }}.
 * maxCount limits the pictures only. The fixed wording has its English below, but a new caller's
 * label, defaultValue and suggestions each need a line there.
 */
const subject = (
  label: string,
  defaultValue: string,
  suggestions: string[],
  maxCount = 1,
): TemplateInput => ({
  id: 'subject',
  type: 'subject',
  label,
  required: true,
  text: { defaultValue, suggestions, allowCustom: true, placeholder: '写下来，或者选一张照片' },
  image: {
    enabled: true,
    sourceOptions: ['upload', 'asset_library'],
    maxCount,
    promptValue: '{{count}} 张参考图里的主角',
    hint: '主角清楚、光线均匀的照片效果最好',
  },
});

/** Most of them write a prompt; a skill goes about it in its own way. */
const PROMPTS: (Omit<Template, 'kind' | 'id'> & { kind?: 'SKILL' })[] = [
  {
    title: '给它画一张工牌',
    description: '你家的小动物，今天正式入职',
    style: 'mascot',
    defaultAspectRatio: '3:4',
    inputs: [
      subject('谁来上班', '一只橘猫', ['一只橘猫', '一只柯基', '一只仓鼠']),
      {
        id: 'job',
        type: 'select',
        label: '职位',
        required: true,
        options: [
          {
            value: 'boss',
            label: '老板',
            payload: { zh: '戴领带的老板', en: 'a boss with a tie' },
          },
          {
            value: 'cook',
            label: '厨师',
            payload: { zh: '端着饭碗的厨师', en: 'a cook with a bowl' },
          },
          { value: 'dj', label: 'DJ', payload: { zh: '戴耳机的 DJ', en: 'a DJ with headphones' } },
        ],
      },
      {
        id: 'name',
        type: 'prompt',
        label: '名字',
        required: false,
        placeholder: '写在工牌上，可以不填',
      },
    ],
    promptTemplate: '{{ subject }}，{{ job.zh | "员工" }}，正面半身像，粗线条，{{ name }}',
  },
  {
    title: '一句话海报',
    description: '想说的话，排成一张海报',
    style: 'poster',
    defaultAspectRatio: '3:4',
    inputs: [
      {
        id: 'line',
        type: 'prompt',
        label: '要说的话',
        required: true,
        placeholder: '十个字以内最好看',
        suggestions: ['万事大吉', '今天不上班', '慢慢来', '好好吃饭'],
      },
    ],
    promptTemplate: '大字海报，只有一句话：{{ line }}',
  },
  {
    title: '照片变插画',
    description: '一张照片，换一种画法',
    style: 'midcentury',
    defaultAspectRatio: '1:1',
    inputs: [
      {
        id: 'photo',
        type: 'image',
        label: '照片',
        required: true,
        hint: '选一张主体清楚的',
        maxCount: 1,
      },
      {
        id: 'look',
        type: 'select',
        label: '画法',
        required: true,
        options: (['riso', 'midcentury', 'sketch', 'pixels', 'papercut'] as const).map((style) => ({
          value: style,
          label: SUBJECTS[style].tags[0] ?? '',
          thumbnail: thumbnail(style, 'look'),
          payload: { en: inEnglish(SUBJECTS[style].tags[0] ?? '') },
        })),
      },
    ],
    promptTemplate: '把 {{ photo | "照片" }} 画成 {{ look.en | look }} 的样子',
    editablePrompt: '保留照片的构图，减少颜色，线条干净',
  },
  {
    title: '全家福贴纸',
    description: '最多四张照片，凑成一套贴纸',
    style: 'stickers',
    defaultAspectRatio: '4:3',
    inputs: [
      {
        id: 'photos',
        type: 'image',
        label: '成员',
        required: true,
        hint: '一人一张，最多四张',
        maxCount: 4,
      },
      {
        id: 'extra',
        type: 'prompt',
        label: '还想加什么',
        required: false,
        placeholder: '比如一杯奶茶',
      },
    ],
    promptTemplate: '白边贴纸，{{ photos | "照片" }}里的人各做一枚，{{ extra }}',
    hidePromptEditor: true,
  },
  {
    title: '今晚的牌',
    description: '抽一张属于自己的牌',
    style: 'arcana',
    defaultAspectRatio: '2:3',
    inputs: [
      {
        id: 'card',
        type: 'select',
        label: '牌面',
        required: true,
        options: ['月亮', '太阳', '星星', '手'].map((label) => ({ value: label, label })),
      },
    ],
    promptTemplate: '金色细线，深色底，{{ card }}',
  },
  {
    title: '窗外是哪里',
    description: '一扇窗，和你想去的地方',
    style: 'window',
    defaultAspectRatio: '3:4',
    inputs: [
      {
        id: 'place',
        type: 'prompt',
        label: '想去的地方',
        required: true,
        placeholder: '一座城市，或者一种天气',
        suggestions: ['大理的早晨', '下雪的北海道', '外婆家后山'],
      },
    ],
    promptTemplate: '拱形窗，窗外是 {{ place | "海" }}，窗台上有一盆植物',
    promptMeta: { promptSlotDefaults: { place: '傍晚的海边' } },
  },
  {
    title: '自己写',
    description: '没有格子要填，想到什么写什么',
    style: 'bauhaus',
    defaultAspectRatio: '1:1',
    inputs: [],
    promptTemplate: '几何拼贴，四种颜色，留白多一点',
    cost: 0,
  },
  {
    kind: 'SKILL',
    title: '剪一张窗花',
    description: '说出心愿，剪法交给它',
    style: 'papercut',
    defaultAspectRatio: '1:1',
    inputs: [
      {
        id: 'wish',
        type: 'prompt',
        label: '心愿',
        required: true,
        placeholder: '给家里的，或者给自己的',
        suggestions: ['出入平安', '猫要长胖', '明年不加班'],
      },
    ],
    promptTemplate: '剪一张窗花，心愿是{{ wish }}',
  },
  {
    title: '徽章俱乐部',
    description: '给你们的小团体做一枚徽章',
    style: 'badge',
    defaultAspectRatio: '1:1',
    inputs: [
      {
        id: 'club',
        type: 'prompt',
        label: '俱乐部名字',
        required: true,
        placeholder: '比如 周末登山队',
        suggestions: ['周末登山队', '早睡协会', '猫奴互助会'],
      },
      subject('中间画什么', '帐篷和雪山', ['帐篷和雪山', '一片海浪', '湖边的松树']),
    ],
    promptTemplate: '圆形徽章，外圈文字 {{ club }}，中间是 {{ subject }}',
  },
  {
    title: '寄一张明信片',
    description: '写给某个人，或者半年后的自己',
    style: 'village',
    defaultAspectRatio: '4:3',
    inputs: [
      {
        id: 'words',
        type: 'prompt',
        label: '留言',
        required: true,
        placeholder: '一两句就好',
        suggestions: ['这里一切都好', '下次一起来'],
      },
      {
        id: 'stamp',
        type: 'select',
        label: '邮票',
        required: true,
        options: (['koi', 'fruit', 'butterfly'] as const).map((style) => ({
          value: style,
          label: SUBJECTS[style].titles[0] ?? '',
          thumbnail: thumbnail(style, 'stamp'),
        })),
      },
      {
        id: 'photos',
        type: 'image',
        label: '沿途的照片',
        required: false,
        hint: '最多三张',
        maxCount: 3,
      },
      subject('谁寄的', '一只信鸽', ['一只信鸽', '一只背包的猫']),
    ],
  },
  {
    title: '上个季节的模板',
    description: '已经下架',
    style: 'aura',
    defaultAspectRatio: '1:1',
    inputs: [],
    retired: true,
  },
];

// Called for its effect alone: the returned list is dropped, and what counts is that each Chinese
// text gets its English partner. The left side must equal the string used above to the last
// character, placeholders and punctuation included. An English prompt may read other fields than
// the Chinese one: for the cook, {{ job.zh }} points to '端着饭碗的厨师' and {{ job.en }} to 'a cook with
// a bowl'. The last lines serve the style templates and two of the family names.
bilingualLines(`
  写下来，或者选一张照片 = Write it down, or choose a photo
  {{count}} 张参考图里的主角 = the subject of {{count}} reference pictures
  主角清楚、光线均匀的照片效果最好 = A clear subject in even light works best
  给它画一张工牌 = A staff card for your pet
  你家的小动物，今天正式入职 = Your pet starts work today
  谁来上班 = Who is coming to work
  一只橘猫 = A ginger cat
  一只柯基 = A corgi
  一只仓鼠 = A hamster
  职位 = Position
  老板 = Boss
  戴领带的老板 = a boss with a tie
  厨师 = Cook
  端着饭碗的厨师 = a cook with a bowl
  戴耳机的 DJ = a DJ with headphones
  名字 = Name
  写在工牌上，可以不填 = Written on the card. May stay empty.
  {{ subject }}，{{ job.zh | "员工" }}，正面半身像，粗线条，{{ name }} = {{ subject }}, {{ job.en | "at work" }}, portrait from the front, bold lines, {{ name }}
  一句话海报 = One-line poster
  想说的话，排成一张海报 = What you want to say, set as a poster
  要说的话 = Message
  十个字以内最好看 = Best with a few words
  万事大吉 = All is well
  今天不上班 = No work today
  慢慢来 = Take it slowly
  好好吃饭 = Eat well
  大字海报，只有一句话：{{ line }} = A poster in large type with one line: {{ line }}
  照片变插画 = From photo to drawing
  一张照片，换一种画法 = One photo, drawn anew
  照片 = Photo
  选一张主体清楚的 = Choose one with a clear subject
  画法 = Look
  把 {{ photo | "照片" }} 画成 {{ look.en | look }} 的样子 = Draw {{ photo | "the photo" }} in the style of {{ look.en | look }}
  保留照片的构图，减少颜色，线条干净 = Keep the layout of the photo, with fewer colors and clean lines
  全家福贴纸 = Family stickers
  最多四张照片，凑成一套贴纸 = Up to four photos make a set
  成员 = Members
  一人一张，最多四张 = One each, four at most
  还想加什么 = Anything else
  比如一杯奶茶 = Such as a milk tea
  白边贴纸，{{ photos | "照片" }}里的人各做一枚，{{ extra }} = Stickers with a white rim, one for everyone in {{ photos | "the photos" }}, {{ extra }}
  寄一张明信片 = Send a postcard
  写给某个人，或者半年后的自己 = To somebody, or to yourself in half a year
  留言 = Message
  一两句就好 = A line or two will do
  这里一切都好 = All is well here
  下次一起来 = Come along next time
  邮票 = Stamp
  沿途的照片 = Photos from the way
  最多三张 = Three at most
  谁寄的 = Who it is from
  一只信鸽 = A carrier pigeon
  一只背包的猫 = A cat with a backpack
  今晚的牌 = Card of the night
  抽一张属于自己的牌 = Draw a card of your own
  牌面 = Card
  月亮 = The moon
  太阳 = The sun
  星星 = The stars
  手 = The hand
  金色细线，深色底，{{ card }} = Thin gold lines on a dark ground, {{ card }}
  窗外是哪里 = Outside the window
  一扇窗，和你想去的地方 = A window, and a place you long for
  想去的地方 = Where to
  一座城市，或者一种天气 = A city, or a kind of weather
  大理的早晨 = Morning in Dali
  下雪的北海道 = Snow in Hokkaido
  外婆家后山 = The hill behind grandma's
  拱形窗，窗外是 {{ place | "海" }}，窗台上有一盆植物 = An arched window onto {{ place | "the sea" }}, with a plant on the sill
  傍晚的海边 = The sea in the evening
  自己写 = Write it yourself
  没有格子要填，想到什么写什么 = No fields. Write what comes to mind.
  剪一张窗花 = Cut a window flower
  说出心愿，剪法交给它 = Say a wish, and it finds the cut
  心愿 = Wish
  给家里的，或者给自己的 = For the family, or for yourself
  出入平安 = Safe journeys
  猫要长胖 = A rounder cat
  明年不加班 = No overtime next year
  剪一张窗花，心愿是{{ wish }} = A flower cut from paper, with the wish: {{ wish }}
  几何拼贴，四种颜色，留白多一点 = A collage of shapes in four colors, with room to breathe
  徽章俱乐部 = Badge club
  周末登山队 = Weekend hill club
  早睡协会 = Early to bed society
  猫奴互助会 = Cat people anonymous
  给你们的小团体做一枚徽章 = A badge for your little group
  俱乐部名字 = Name of the club
  比如 周末登山队 = Such as Weekend hill club
  中间画什么 = In the middle
  帐篷和雪山 = A tent and snowy hills
  一片海浪 = Waves
  湖边的松树 = Pines by a lake
  圆形徽章，外圈文字 {{ club }}，中间是 {{ subject }} = A round badge with {{ club }} on its rim and {{ subject }} in the middle
  主角 = Subject
  图片 = Picture
  照着它来画 = To be drawn after
  一只小猫 = A kitten
  一束花 = A bunch of flowers
  一杯咖啡 = A cup of coffee
  扁平 = Flat
  夜色 = Night
`);

/**
 * Key, name, and the member styles as one string with spaces between. The compiler does not check
 * those words: a new style missing here still gets a template, but without a styleFamily, so no
 * family filter finds it. Were a style in two families, the first would win.
 */
const FAMILIES = [
  ['hand', '手绘', 'mascot monster bouquet birds sketch mushrooms stickers'],
  ['flat', '扁平', 'fruit thing window village badge desert butterfly'],
  ['retro', '复古', 'sunset groovy riso pixels smiley'],
  ['guofeng', '国风', 'ink-mountains papercut koi waves'],
  ['minimal', '极简', 'bauhaus midcentury cutouts aura cubist poster repeat'],
  ['night', '夜色', 'city planets arcana'],
] as const;

/**
 * The Record type asks for a title per StyleName, so a new style does not compile until it is
 * named here.
 */
const STYLE_TITLES: Record<StyleName, string> = {
  mascot: bilingual('粗线小动物', 'Bold-line pets'),
  monster: bilingual('好脾气怪兽', 'Gentle monsters'),
  cubist: bilingual('立体派人像', 'Cubist portrait'),
  smiley: bilingual('彩虹笑脸', 'Rainbow smile'),
  bauhaus: bilingual('几何拼块', 'Building blocks'),
  poster: bilingual('大字海报', 'Big lettering'),
  groovy: bilingual('七零花朵', 'Seventies flowers'),
  riso: bilingual('孔版印刷', 'Riso print'),
  badge: bilingual('户外徽章', 'Outdoor badge'),
  midcentury: bilingual('中古装饰画', 'Mid-century'),
  aura: bilingual('渐变光晕', 'Soft glow'),
  repeat: bilingual('满印花纹', 'All-over print'),
  bouquet: bilingual('手绘花束', 'Drawn bouquet'),
  cutouts: bilingual('彩纸剪贴', 'Paper cutouts'),
  mushrooms: bilingual('森林蘑菇', 'Forest mushrooms'),
  butterfly: bilingual('蝴蝶标本', 'Butterfly'),
  koi: bilingual('锦鲤池塘', 'Koi pond'),
  birds: bilingual('枝头小鸟', 'Birds on a branch'),
  fruit: bilingual('多汁水果', 'Juicy fruit'),
  sunset: bilingual('复古日落', 'Retro sunset'),
  'ink-mountains': bilingual('水墨远山', 'Ink mountains'),
  village: bilingual('山坡小镇', 'Hillside village'),
  city: bilingual('城市夜景', 'City at night'),
  waves: bilingual('青海波', 'Wave pattern'),
  desert: bilingual('沙漠仙人掌', 'Desert cactus'),
  window: bilingual('窗台一角', 'Window sill view'),
  thing: bilingual('复古小物', 'Retro objects'),
  stickers: bilingual('白边贴纸', 'Sticker sheet'),
  planets: bilingual('彩色星球', 'Bright planets'),
  arcana: bilingual('金线塔罗', 'Golden tarot'),
  pixels: bilingual('像素游戏', 'Pixel game'),
  papercut: bilingual('红纸窗花', 'Red papercut'),
  sketch: bilingual('线稿盆栽', 'Line-drawn plant'),
};

/** Templates never change once they are there. */
export function createTemplates() {
  // The style makes the id, as in 'prompt-mascot', so two entries in PROMPTS must not share a
  // style: in the map the later would replace the earlier. The SKILL entry gets the same prefix,
  // 'prompt-papercut'.
  const prompts = PROMPTS.map((template): Template => ({
    ...template,
    id: `prompt-${template.style}`,
    kind: template.kind ?? 'PROMPT',
  }));
  // The wording is put together from the category, so fixed lines in the block above could not
  // cover it; bilingual pairs each text as it is built. In the English prompt the category stands
  // mid-sentence, hence toLowerCase.
  const styles = STYLE_NAMES.map((style): Template => {
    const { category } = SUBJECTS[style];
    return {
      id: `style-${style}`,
      kind: 'STYLE_REF',
      title: STYLE_TITLES[style],
      description: bilingual(
        `${category}风格，换上你的主角`,
        `${inEnglish(category)}, with a subject of yours`,
      ),
      style,
      styleFamily: FAMILIES.find(([, , members]) => members.split(' ').includes(style))?.[0],
      defaultAspectRatio: '3:4',
      inputs: [
        subject('主角', '一只小猫', ['一只小猫', '一束花', '一杯咖啡']),
        {
          id: 'picture',
          type: 'image',
          label: '图片',
          required: false,
          hint: '照着它来画',
          maxCount: 1,
        },
      ],
      promptTemplate: bilingual(
        `{{ subject }}，${category}风格，参考 {{ picture | "图片" }}`,
        `{{ subject }}, in the style of ${inEnglish(category).toLowerCase()}, after {{ picture | "a picture" }}`,
      ),
    };
  });
  // Insertion order becomes the order of the list: hand-written, then styles, then what add
  // brings. The prefixes keep the first two apart, so papercut can be in both.
  const all = new Map([...prompts, ...styles].map((template) => [template.id, template]));
  return {
    // A known id is overwritten and keeps its place in the order.
    add: (template: Template) => void all.set(template.id, template),
    list: () => [...all.values()].filter(({ retired }) => !retired),
    // Finds retired templates too, so recipe and the single-template route still work for them. An
    // unknown id throws, so callers never get undefined.
    find(id: string): Template {
      const template = all.get(id);
      if (!template) throw new Refusal('NOT_FOUND');
      return template;
    },
    /** What a work remembers of its template, to be made again later. */
    recipe(id: string): Pick<GalleryWork, 'templateKind' | 'pinnedTemplate'> {
      // Goes through this.find, so recipe has to be called on the object; taken off it, it would
      // lose this.
      const { kind, inputs, defaultAspectRatio, promptTemplate, editablePrompt, promptMeta } =
        this.find(id);
      // Keeps what a prompt is built from and leaves out title, style and cost. The inputs array
      // is the stored one, not a copy, so it must not be edited through a work.
      return {
        templateKind: kind,
        pinnedTemplate: { inputs, defaultAspectRatio, promptTemplate, editablePrompt, promptMeta },
      };
    },
    answer({ style, retired, ...template }: Template): GalleryTemplate {
      // The seed is the same for each template, so two with equal style and ratio ask for the same
      // cover.
      const { url, width, height } = artPicture(
        { style, seed: 'cover' },
        ratioOf(template.defaultAspectRatio),
      );
      // The default for hidePromptEditor comes before the spread, so the sticker template's true
      // wins. The cover fields and isAvailable come after it, so nothing in the template overrides
      // them.
      return {
        hidePromptEditor: false,
        ...template,
        cover: url,
        coverWidth: width,
        coverHeight: height,
        isAvailable: !retired,
      };
    },
  };
}

/** Height divided by width of "3:4". */
export function ratioOf(aspectRatio: string): number {
  // '3:4' gives 4 / 3, about 1.33, and '16:9' gives 0.5625. The defaults fill in missing parts
  // only: '2' counts as 2:1 and gives 0.5.
  const [width = 1, height = 1] = aspectRatio.split(':').map(Number);
  // Text that is no number becomes NaN, and NaN > 0 is false, so 'auto' falls back to a square.
  // The same test keeps a zero width out of the division.
  return width > 0 && height > 0 ? height / width : 1;
}

export const galleryTemplates: Feature<Partial<Template>[]> = (toolkit) => {
  const { api } = toolkit;
  // The routes and seed below hold the same object, so what seed adds shows up in later answers.
  const templates = toolkit.shared(createTemplates);
  const assets = toolkit.shared(createAssets);

  // Stands before the ':id' route: where the first match wins, the other order would take
  // 'popular' for an id. The count comes from the id, not from stored use. A hash of 12345 leaves
  // 3345 and gives 3585; for whole hashes from 0 up, counts run from 240 to 9239.
  api.get('/gallery/templates/popular', () =>
    ok(
      templates
        .list()
        .filter(({ kind }) => kind === 'PROMPT')
        .map(({ id }) => ({ templateId: id, creatorCount: 240 + (hash(id) % 9000) }))
        .sort((one, other) => other.creatorCount - one.creatorCount),
    ),
  );
  api.get('/gallery/templates', (call) => {
    const { kind, styleFamily } = readQuery(
      call,
      z.object({ kind: z.string().optional(), styleFamily: z.string().optional() }),
    );
    // A filter that is left out lets everything through, and two filters must both hold. kind is
    // free text, so an unknown one gives an empty list, not a refusal.
    const wanted = templates
      .list()
      .filter(
        (template) =>
          (!kind || template.kind === kind) &&
          (!styleFamily || template.styleFamily === styleFamily),
      );
    // Paging comes after filtering, so pages are filled from matching templates, and covers are
    // drawn only for the page that goes out.
    const { items, nextCursor } = pageByCursor(call, wanted);
    return ok({ items: items.map(templates.answer), nextCursor });
  });
  // A retired template is still answered here, with isAvailable false, though the list no longer
  // shows it.
  api.get('/gallery/templates/:id', (call) =>
    ok(templates.answer(templates.find(call.req.param('id')))),
  );
  api.get('/gallery/template-style-families', () =>
    ok(FAMILIES.map(([key, name]) => ({ key, name }))),
  );

  // The limit must be a whole number from 1 to 50, and text such as "8" is refused, since nothing
  // converts it. Both defaults are filled in before the handler sees the body.
  const matchSchema = z.object({
    assetId: z.string().min(1),
    limit: z.number().int().min(1).max(50).default(8),
    excludeTemplateIds: z.array(z.string()).max(100).default([]),
  });
  api.post('/gallery/match', async (call) => {
    const viewer = signedIn(call);
    const { assetId, limit, excludeTemplateIds } = await readBody(call, matchSchema);
    // The result is dropped, so the call can only serve as a check of the asset against the
    // viewer. It has to come first, because the ranking below would work with any string.
    assets.find(viewer.id, assetId);
    // A subject input counts as well, since it accepts a picture. The one-line poster has a prompt
    // field only and drops out.
    const takesPictures = ({ inputs }: Template) =>
      inputs.some(({ type }) => type === 'image' || type === 'subject');
    // Another picture suits other templates better; most of them have something to fill in.
    const rank = ({ id, kind }: Template) => hash(assetId + id) / (kind === 'PROMPT' ? 16 : 1);
    // The smallest rank comes first. Dividing by 16 pulls PROMPT templates forward without putting
    // them all in front: a hash of 8000 becomes 500 and beats a style at 600, while 16000 becomes
    // 1000 and does not. Asset and template id are hashed together, so the order belongs to the
    // asset, and a caller can ask for more by excluding what it already has.
    const best = templates
      .list()
      .filter((template) => takesPictures(template) && !excludeTemplateIds.includes(template.id))
      .sort((one, other) => rank(one) - rank(other));
    const results = best.slice(0, limit).map((template) => {
      const { id, kind, title, description, editablePrompt, cover, defaultAspectRatio } =
        templates.answer(template);
      // Reads the style from the stored template, because answer has taken it out. With the
      // asset's id as seed, this picture goes with the asset, while cover does not depend on it.
      const displayImage = thumbnail(template.style, assetId);
      return {
        templateId: id,
        kind,
        title,
        description,
        editablePrompt,
        displayImage,
        cover,
        defaultAspectRatio,
      };
    });
    // best is filtered but not yet cut: 12 matches with a limit of 8 give true, 8 matches give
    // false.
    return ok({ results, hasMore: best.length > limit });
  });

  return {
    /** Adds templates to the usual ones. */
    seed(more) {
      // Numbering starts at 1 on each call, so entries without an id replace those from an earlier
      // call.
      for (const [index, template] of more.entries()) {
        // The entry is spread last, so its own fields win, id included: one with the id
        // 'prompt-poster' takes the place of the usual poster template.
        templates.add({
          id: `template-${index + 1}`,
          kind: 'PROMPT',
          title: '',
          description: '',
          style: 'mascot',
          inputs: [],
          defaultAspectRatio: '1:1',
          ...template,
        });
      }
    },
  };
};
