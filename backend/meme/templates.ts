/*
 * Describes each meme template as data: a look, which says what is drawn and where the words go,
 * and slots, which say what text a person may enter. The two halves meet only by name, as the
 * `slot` of a words entry in the look must equal the `key` of one of the slots. Three helpers
 * build the slots that recur, so those keep the same key and label everywhere. The lists are
 * grouped by series, and the series catalogue takes each one whole and in order.
 */
import { bilingual } from '../core/wording';
import type { Look } from './drawing/look';

/** A text place as the maker's page announces it, and as the series describes it. */
export type Slot = {
  /**
   * Joins three things: the words entry of the look, the values of a case and the defaults.
   * Renaming a key means changing all of them, and since it is a plain string the compiler will
   * not point out one that was missed.
   */
  key: string;
  label: string;
  /**
   * Set for each template, as the boxes differ in size: 24 for the short title of the certificate,
   * 80 for the rabbit's bubble. The defaults are not cut to it here, so a new default has to be
   * kept within it by hand.
   */
  maxLen: number;
  /**
   * Already one string, made from both languages by `bilingual`. It is set even where the slot is
   * required, so a template can be shown before anybody has typed.
   */
  defaultValue: string;
  /**
   * Left out means optional. Each template here has exactly one required slot, the one that
   * carries the joke: `bottom`, `line` or `saying`.
   */
  required?: boolean;
};
/**
 * The `id` is what cases refer to and what `templateNamed` looks for across all series, so it must
 * not occur twice, even in different lists.
 */
export type Template = { id: string; title: string; look: Look; slots: Slot[] };

/**
 * Serves as ink and as fur. As ink it mostly comes with a halo of `INK`, so that it stands out on
 * a bright ground; the lower half of `two-faces` does without.
 */
const WHITE = '#FFFFFF';
/**
 * The usual colour of dark text and also the halo round white text, so a change here touches
 * nearly every template. `night-thoughts` has a halo of its own.
 */
const INK = '#1B1720';
/**
 * Colours the fur of two cats, in `desk-cat` and `group-chat`, and no text.
 */
const PAPER = '#FFF8EC';

/**
 * The upper line is optional, as it leaves `required` out. The words come last as a rest
 * parameter, which lets them be spread into `bilingual` in the same order, Chinese first.
 */
const above = (maxLen: number, ...words: [string, string]): Slot => ({
  key: 'top',
  label: bilingual('上面的话', 'Upper line'),
  maxLen,
  defaultValue: bilingual(...words),
});
/**
 * The lower line is required. `protest` uses it alone, so a template need not have an upper line
 * to have a lower one.
 */
const below = (maxLen: number, ...words: [string, string]): Slot => ({
  key: 'bottom',
  label: bilingual('下面的话', 'Lower line'),
  maxLen,
  defaultValue: bilingual(...words),
  required: true,
});

/**
 * The numbers of a box read as left, top, width and height in a picture 1000 wide: for `desk-cat`,
 * 40 + 920 leaves 40 free on the right. The order of the templates matters to `LONG_STORY`, which
 * names none. Its English upper line has 58 characters, over the 50 that `desk-cat` and
 * `two-faces` allow but within the 60 of `system-says`, the third. Moving a template or changing
 * one of these limits can therefore change where that story fits.
 */
export const WORK_TEMPLATES: Template[] = [
  {
    id: 'desk-cat',
    title: bilingual('工位小猫', 'Desk cat'),
    look: {
      ground: { pattern: 'rays', colours: ['#FFB52E', '#FFCF5C'] },
      figures: [
        { ears: 'cat', mood: 'tired', fur: PAPER, things: ['laptop'], x: 500, y: 526, scale: 1.14 },
      ],
      words: [
        { slot: 'top', box: [40, 34, 920, 214], largest: 172, ink: WHITE, halo: INK },
        { slot: 'bottom', box: [40, 780, 920, 200], largest: 160, ink: WHITE, halo: INK },
      ],
    },
    slots: [
      above(50, '身体在工位', 'Body at the desk'),
      below(50, '灵魂在海边', 'Soul at the beach'),
    ],
  },
  {
    id: 'two-faces',
    title: bilingual('人前人后', 'Two faces'),
    look: {
      ground: { pattern: 'plain', colours: ['#FFE27A', '#FFE27A'] },
      stage: 'rows',
      figures: [
        {
          ears: 'bear',
          mood: 'happy',
          fur: '#F2B98A',
          things: ['tie'],
          x: 236,
          y: 322,
          scale: 1.06,
          isBehind: true,
        },
        {
          ears: 'bear',
          mood: 'crying',
          fur: '#F2B98A',
          things: ['blanket'],
          x: 236,
          y: 800,
          scale: 0.98,
        },
      ],
      words: [
        { slot: 'top', box: [500, 50, 460, 400], largest: 170, ink: INK },
        { slot: 'bottom', box: [500, 550, 460, 400], largest: 170, ink: WHITE },
      ],
    },
    slots: [above(50, '收到', 'Noted'), below(50, '但没完全收到', 'Not understood, but noted')],
  },
  {
    id: 'system-says',
    title: bilingual('系统提示', 'System message'),
    look: {
      ground: { pattern: 'squares', colours: ['#B9E6DC', '#A4D8CD'] },
      stage: 'dialog',
      figures: [
        {
          ears: 'rabbit',
          mood: 'shocked',
          fur: WHITE,
          x: 500,
          y: 256,
          scale: 0.72,
          isBehind: true,
        },
      ],
      words: [
        { slot: 'top', box: [110, 480, 780, 284], largest: 170, ink: INK },
        { slot: 'bottom', box: [216, 792, 568, 84], largest: 58, ink: INK },
      ],
    },
    slots: [
      above(60, '检测到您想上班，这不正常', 'You seem to want to work. This is unusual.'),
      below(50, '再睡五分钟', 'Five more minutes'),
    ],
  },
  {
    id: 'coffee-bear',
    title: bilingual('续命咖啡', 'Coffee first'),
    look: {
      figures: [
        {
          ears: 'bear',
          mood: 'smug',
          fur: '#C98F63',
          things: ['glasses', 'cup'],
          x: 500,
          y: 420,
          scale: 1.34,
        },
      ],
      words: [
        { slot: 'top', box: [50, 24, 900, 136], largest: 130, ink: INK, face: 'comic' },
        { slot: 'bottom', box: [40, 748, 920, 226], largest: 180, ink: '#E5484D', face: 'comic' },
      ],
    },
    slots: [above(50, '咖啡喝了', 'Drank the coffee'), below(50, '还是没开机', "Still won't boot")],
  },
  {
    id: 'still-loading',
    title: bilingual('加载中', 'Still loading'),
    look: {
      ground: { pattern: 'dots', colours: ['#A795FF', '#B8A9FF'] },
      stage: 'progress',
      figures: [
        {
          ears: 'bear',
          mood: 'sleeping',
          fur: '#F2B98A',
          x: 500,
          y: 540,
          scale: 0.88,
          isBehind: true,
        },
      ],
      words: [
        { slot: 'top', box: [50, 36, 900, 226], largest: 160, ink: WHITE, halo: INK },
        { slot: 'bottom', box: [50, 790, 900, 176], largest: 140, ink: WHITE, halo: INK },
      ],
    },
    slots: [
      above(50, '正在加载：上班的动力', 'Loading: will to work'),
      below(50, '剩余时间：到退休', 'Time left: until I retire'),
    ],
  },
  {
    id: 'wanted',
    title: bilingual('寻物启事', 'Wanted'),
    look: {
      ground: { pattern: 'stripes', colours: ['#B98A63', '#C29670'] },
      stage: 'poster',
      figures: [
        {
          ears: 'cat',
          mood: 'pleading',
          fur: '#FFD08A',
          things: ['partyHat'],
          x: 500,
          y: 538,
          scale: 0.72,
        },
      ],
      words: [
        { slot: 'top', box: [180, 100, 640, 190], largest: 150, ink: '#E5484D' },
        { slot: 'bottom', box: [130, 716, 740, 184], largest: 130, ink: INK },
      ],
    },
    slots: [
      above(50, '寻找：我的周末', 'Wanted: my weekend'),
      below(50, '上次见到是周五', 'Last seen on Friday'),
    ],
  },
];

/**
 * Its one slot is called `line`, not `top` or `bottom`, so the cases of this series must use that
 * key. The box is centred, with 104 + 792 + 104 = 1000, and the figure stands well below it.
 */
export const SULK_TEMPLATES: Template[] = [
  {
    id: 'sulky-rabbit',
    title: bilingual('嘴硬兔', 'Sulky rabbit'),
    look: {
      ground: { pattern: 'dots', colours: ['#FF9DB5', '#FFB4C7'] },
      stage: 'bubble',
      figures: [
        {
          ears: 'rabbit',
          mood: 'angry',
          fur: WHITE,
          things: ['fists'],
          x: 500,
          y: 800,
          scale: 0.82,
        },
      ],
      words: [{ slot: 'line', box: [104, 84, 792, 312], largest: 160, ink: INK }],
    },
    slots: [
      {
        key: 'line',
        label: bilingual('它想说', 'What it says'),
        maxLen: 80,
        defaultValue: bilingual(
          '我没生气，我只是安静到周五',
          "I'm not mad. I'm just silent until Friday.",
        ),
        required: true,
      },
    ],
  },
];

/**
 * Made for the series of wise words, where the limit varies: 60 for `night-thoughts` and `award`,
 * 40 for `cool-cat`. The key is the same in all of them, so a saying can move from one template to
 * another if it is short enough.
 */
const saying = (maxLen: number, ...words: [string, string]): Slot => ({
  key: 'saying',
  label: bilingual('金句', 'Words of wisdom'),
  maxLen,
  defaultValue: bilingual(...words),
  required: true,
});

/**
 * `award` is the one template here with a second slot, an optional `title` above the saying. A
 * saying written for another template leaves that title unset, and `defaultsOf` can supply it.
 */
export const WISE_TEMPLATES: Template[] = [
  {
    id: 'night-thoughts',
    title: bilingual('深夜哲学', 'Night thoughts'),
    look: {
      ground: { pattern: 'stars', colours: ['#27235C', '#FFE9A8'] },
      figures: [
        {
          ears: 'bear',
          mood: 'pleading',
          fur: '#9FB4FF',
          things: ['blanket'],
          x: 500,
          y: 740,
          scale: 1.18,
        },
      ],
      words: [
        { slot: 'saying', box: [60, 50, 880, 400], largest: 170, ink: '#FFE9A8', halo: '#14122E' },
      ],
    },
    slots: [saying(60, '凌晨三点的夜，比两点晚一小时', 'At 3 a.m. it is one hour later than at 2')],
  },
  {
    id: 'award',
    title: bilingual('奖状', 'Certificate'),
    look: {
      ground: { pattern: 'plain', colours: ['#E5484D', '#E5484D'] },
      stage: 'certificate',
      figures: [
        {
          ears: 'cat',
          mood: 'happy',
          fur: '#FFD08A',
          things: ['crown', 'heart'],
          x: 500,
          y: 704,
          scale: 0.78,
        },
      ],
      words: [
        { slot: 'title', box: [150, 134, 700, 130], largest: 120, ink: '#E5484D' },
        { slot: 'saying', box: [150, 276, 700, 208], largest: 104, ink: INK },
      ],
    },
    slots: [
      {
        key: 'title',
        label: bilingual('奖项', 'Award'),
        maxLen: 24,
        defaultValue: bilingual('特等奖', 'First prize'),
      },
      saying(60, '今天按时起床，并且没有骂人', 'Got up on time and was nice to everybody'),
    ],
  },
  {
    id: 'cool-cat',
    title: bilingual('酷盖猫', 'Cool cat'),
    look: {
      figures: [{ ears: 'cat', mood: 'cool', fur: '#8F97A8', x: 500, y: 376, scale: 1.4 }],
      words: [{ slot: 'saying', box: [40, 728, 920, 248], largest: 180, ink: INK }],
    },
    slots: [saying(40, '问题不大，大的是我', "It's no big deal. I am.")],
  },
];

/** Its series is not on the home page; only a collection leads here. */
export const CHAT_TEMPLATES: Template[] = [
  {
    id: 'group-chat',
    title: bilingual('群聊现场', 'Group chat'),
    look: {
      ground: { pattern: 'plain', colours: ['#E7ECF3', '#E7ECF3'] },
      stage: 'chat',
      figures: [
        { ears: 'cat', mood: 'pleading', fur: PAPER, things: ['bow'], x: 112, y: 250, scale: 0.48 },
        { ears: 'bear', mood: 'sleeping', fur: '#C98F63', x: 888, y: 720, scale: 0.48 },
      ],
      words: [
        { slot: 'top', box: [316, 96, 580, 328], largest: 150, ink: INK, align: 'left' },
        { slot: 'bottom', box: [104, 566, 580, 328], largest: 150, ink: INK, align: 'left' },
      ],
    },
    slots: [above(40, '睡了吗？', 'Are you asleep?'), below(40, '睡了', 'Yes')],
  },
  {
    id: 'protest',
    title: bilingual('举牌', 'On strike'),
    look: {
      ground: { pattern: 'stripes', colours: ['#58D6A9', '#6FE0B8'] },
      figures: [
        { ears: 'rabbit', mood: 'smug', fur: WHITE, x: 500, y: 440, scale: 1.08, isBehind: true },
      ],
      stage: 'sign',
      words: [{ slot: 'bottom', box: [130, 640, 740, 250], largest: 176, ink: INK }],
    },
    slots: [below(40, '我要放假', 'I want a holiday')],
  },
];
