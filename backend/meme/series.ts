/*
 * Builds the catalogue of meme series once, while the module loads: a series carries its
 * templates, its ready-made cases and, where people fill in a form, the fields and the lines to
 * choose from. Small builders pass pairs of Chinese and English words through `bilingual`, so the
 * finished objects hold single strings. The collections then pick cases out of the same catalogue
 * by id, which is why the builders, `SERIES` and `LONG_STORY` have to be set before `COLLECTIONS`.
 * The lookups search hidden series too, so an id must be unique across all series and not just
 * within its own.
 */
import { bilingual } from '../core/wording';
import { type Line, STUBBORN, SULKS, TIRED, UNHINGED } from './lines';
import { PERSONAS } from './personas';
import {
  CHAT_TEMPLATES,
  type Slot,
  SULK_TEMPLATES,
  type Template,
  WISE_TEMPLATES,
  WORK_TEMPLATES,
} from './templates';

export type Case = {
  id: string;
  title: string;
  /**
   * Has to equal the `key` of an entry in `SERIES`. It is typed as a plain string, so a misspelt
   * key still compiles.
   */
  seriesKey: string;
  /**
   * Null where a case names no template: the quiz cases, whose series has none, and `LONG_STORY`.
   */
  templateId: string | null;
  /**
   * Keyed by the slot keys of the template. `protest` has only a `bottom` slot, so the case
   * `holiday` gives only `bottom`.
   */
  slotValues: Record<string, string>;
  /** Written under the picture, as a friend would. */
  comment: string;
  /** For a case of the quiz: whose avatar it is. */
  persona?: string;
};

/**
 * `options` belongs to a select and `maxLen` to a text, but the type does not tie them to `type`,
 * so a mismatch compiles. `default` is a string for the mood and a boolean for the emoji toggle.
 */
type Field = {
  key: string;
  label: string;
  type: 'text' | 'select' | 'toggle';
  options?: string[];
  default?: string | boolean;
  required?: boolean;
  maxLen?: number;
};

export type Series = {
  key: string;
  title: string;
  subtitle?: string;
  interaction: string;
  /** Left out of the home page. */
  isHidden?: boolean;
  /**
   * The order counts: the note at `LONG_STORY` depends on which two templates come first. The list
   * may be empty, as for the quiz.
   */
  templates: Template[];
  cases: Case[];
  /**
   * Present for the series whose `interaction` is `form`, and absent for the others.
   */
  inputSchema?: { supportsExclude?: boolean; supportsRandom: boolean; fields: Field[] };
  /** What can be generated, by the mood that is asked for. */
  lines?: { mood: string; emoji?: string; lines: Line[] }[];
  /** Stands for what a line is about when the user says nothing. */
  usualSubject?: string;
};

const both = bilingual;

/**
 * Builders take the key and not the text, so an unknown remark is a compile error.
 */
const COMMENTS = {
  me: both('这不就是我', 'This is me'),
  forward: both('转给同事了', 'Sent to work'),
  laugh: both('笑出鹅叫', 'I honked'),
  print: both('想印在衣服上', 'Print it on me'),
  help: both('救命，太准了', 'Help, too true'),
  friend: both('我朋友本人', 'My best friend'),
};

/**
 * The pair is spread straight into `both`, so the order matters. Swapped words have the same type
 * and would go unnoticed.
 */
type Words = [chinese: string, english: string];
/**
 * Takes the series key first and gives back a builder for that series. Slot keys stay as they are
 * while each pair becomes one string: `{ bottom: [chinese, english] }` ends as `{ bottom:
 * both(chinese, english) }`.
 */
const caseOf =
  (seriesKey: string) =>
  (
    id: string,
    templateId: string | null,
    title: Words,
    comment: keyof typeof COMMENTS,
    values: Record<string, Words>,
  ): Case => ({
    id,
    seriesKey,
    templateId,
    title: both(...title),
    comment: COMMENTS[comment],
    slotValues: Object.fromEntries(
      Object.entries(values).map(([key, words]) => [key, both(...words)]),
    ),
  });

/**
 * These builders must be set before `SERIES`, whose array calls them as the module loads.
 */
const work = caseOf('work');
const sulk = caseOf('sulk');
const wisdom = caseOf('wisdom');
const chat = caseOf('chat');

/**
 * The id drops case and punctuation while `persona` keeps the code as given: `WOC!` gets the id
 * `type-woc`. Two codes that differ only in such signs would share an id.
 */
const quizCase = (code: string, comment: keyof typeof COMMENTS): Case => {
  // The `sbti` list is searched first, so it wins if a code stands in both. A code in neither
  // serves as its own title.
  const persona = [...PERSONAS.sbti, ...PERSONAS.mbti].find((known) => known.code === code);
  return {
    id: `type-${code.toLowerCase().replace(/\W/g, '')}`,
    title: persona?.cn ?? code,
    seriesKey: 'personality',
    templateId: null,
    slotValues: {},
    comment: COMMENTS[comment],
    persona: code,
  };
};

/**
 * One constant for both the option and the default, so that the default is sure to be among the
 * options. No entry of `lines` has this mood, so a search by mood has to treat it apart.
 */
const ANY_MOOD = both('随便', 'Any');

/**
 * The moods under `lines` repeat the words of the mood options, because the two are matched as
 * text. Change a mood in both places, or its lines can no longer be found by it.
 */
export const SERIES: Series[] = [
  {
    key: 'work',
    title: both('打工人日记', 'Office survival'),
    subtitle: both('上班的苦，画出来就不苦了', 'Nothing hurts as much once it is a cartoon'),
    interaction: 'form',
    templates: WORK_TEMPLATES,
    cases: [
      work('soul-at-beach', 'desk-cat', ['灵魂请假了', 'My soul is on leave'], 'me', {
        top: ['身体在工位', 'Body at the desk'],
        bottom: ['灵魂在海边', 'Soul at the beach'],
      }),
      work('wanted-weekend', 'wanted', ['寻找周末', 'Wanted: weekend'], 'friend', {
        top: ['寻找：我的周末', 'Wanted: my weekend'],
        bottom: ['上次见到是周五', 'Last seen on Friday'],
      }),
      work('noted', 'two-faces', ['收到', 'Noted'], 'forward', {
        top: ['收到！马上！', 'Right away!'],
        bottom: ['马上是哪一上', 'Away, I mean'],
      }),
      work(
        'not-normal',
        'system-says',
        ['系统都看不下去了', 'Even the system is worried'],
        'help',
        {
          top: ['检测到您想上班，这不正常', 'You seem to want to work. This is unusual.'],
          bottom: ['再睡五分钟', 'Five more minutes'],
        },
      ),
      work('no-boot', 'coffee-bear', ['开机失败', 'Boot failed'], 'print', {
        top: ['咖啡喝了', 'Drank the coffee'],
        bottom: ['还是没开机', "Still won't boot"],
      }),
      work('loading', 'still-loading', ['动力加载中', 'Loading my will to work'], 'me', {
        top: ['正在加载：上班的动力', 'Loading: will to work'],
        bottom: ['剩余时间：到退休', 'Time left: until I retire'],
      }),
      work('battery', 'desk-cat', ['低电量', 'Low battery'], 'laugh', {
        top: ['电量 1%', 'Battery 1%'],
        bottom: ['待办 99%', 'To-do list 99%'],
      }),
    ],
    inputSchema: {
      supportsExclude: true,
      supportsRandom: true,
      fields: [
        {
          key: 'mood',
          label: both('今天的你', 'You, today'),
          type: 'select',
          options: [
            ANY_MOOD,
            both('累了', 'Tired'),
            both('嘴硬', 'In denial'),
            both('已疯', 'Unhinged'),
          ],
          default: ANY_MOOD,
        },
        { key: 'about', label: both('吐槽对象', 'What bugs you'), type: 'text', maxLen: 60 },
        { key: 'emoji', label: both('加个表情', 'Add an emoji'), type: 'toggle', default: false },
      ],
    },
    lines: [
      { mood: both('累了', 'Tired'), emoji: '😴', lines: TIRED },
      { mood: both('嘴硬', 'In denial'), emoji: '😎', lines: STUBBORN },
      { mood: both('已疯', 'Unhinged'), emoji: '🤪', lines: UNHINGED },
    ],
    usualSubject: both('上班', 'work'),
  },
  {
    key: 'personality',
    title: both('人格头像', 'Personality Avatar'),
    subtitle: both('先测，再笑，再换头像', 'Take the quiz, laugh, change your avatar'),
    interaction: 'custom',
    templates: [],
    cases: [
      quizCase('WOC!', 'friend'),
      quizCase('ZZZZ', 'me'),
      quizCase('BOSS', 'laugh'),
      quizCase('INFP', 'help'),
      quizCase('SOBS', 'me'),
    ],
  },
  {
    key: 'sulk',
    title: both('嘴硬兔', 'Sulky rabbit'),
    subtitle: both('它没生气，它只是不说话', "It isn't angry. It just isn't talking."),
    interaction: 'form',
    templates: SULK_TEMPLATES,
    cases: [
      sulk('until-friday', 'sulky-rabbit', ['安静到周五', 'Silent until Friday'], 'friend', {
        line: ['我没生气，我只是安静到周五', "I'm not mad. I'm just silent until Friday."],
      }),
      sulk('notebook', 'sulky-rabbit', ['小本本', 'The notebook'], 'me', {
        line: ['我原谅你了，但我的小本本没有', "I forgive you. My notebook doesn't."],
      }),
      sulk('milk-tea', 'sulky-rabbit', ['道歉标准', 'How to say sorry'], 'forward', {
        line: ['道歉不用多，奶茶要大杯', 'Keep the apology short, and the milk tea large.'],
      }),
    ],
    inputSchema: {
      supportsRandom: false,
      fields: [
        {
          key: 'about',
          label: both('对方的称呼', 'Their name'),
          type: 'text',
          required: true,
          maxLen: 20,
        },
      ],
    },
    lines: [{ mood: '', lines: SULKS }],
  },
  {
    key: 'wisdom',
    title: both('废话文学', 'Deep thoughts'),
    subtitle: both('听君一席话，如听一席话', 'True, and of no use at all'),
    interaction: 'none',
    templates: WISE_TEMPLATES,
    cases: [
      wisdom('three-am', 'night-thoughts', ['凌晨三点', '3 a.m.'], 'help', {
        saying: ['凌晨三点的夜，比两点晚一小时', 'At 3 a.m. it is one hour later than at 2'],
      }),
      wisdom('got-up', 'award', ['起床特等奖', 'Got up, first prize'], 'print', {
        title: ['特等奖', 'First prize'],
        saying: ['今天按时起床，并且没有骂人', 'Got up on time and was nice to everybody'],
      }),
      wisdom('bigger', 'cool-cat', ['问题不大', 'No big problem'], 'laugh', {
        saying: ['问题不大，大的是我', "It's no big deal. I am."],
      }),
      wisdom('half-full', 'cool-cat', ['减肥成功', 'Diet complete'], 'me', {
        saying: ['只要不称，就没胖', 'No scales, no weight'],
      }),
    ],
  },
  {
    key: 'seasons',
    title: both('节气限定', 'For the season'),
    subtitle: both('熊在换季，马上就来', 'The bears are changing coats. Back soon.'),
    interaction: 'none',
    isHidden: true,
    templates: [],
    cases: [],
  },
  {
    key: 'chat',
    title: both('群聊现场', 'Group chat'),
    subtitle: both('谁没有这样的群', 'You know this group'),
    interaction: 'none',
    isHidden: true,
    templates: CHAT_TEMPLATES,
    cases: [
      chat('asleep', 'group-chat', ['睡了吗', 'Are you asleep?'], 'friend', {
        top: ['睡了吗？', 'Are you asleep?'],
        bottom: ['睡了', 'Yes'],
      }),
      chat('holiday', 'protest', ['举牌兔', 'Rabbit on strike'], 'forward', {
        bottom: ['我要放假', 'I want a holiday'],
      }),
    ],
  },
];

/**
 * `LONG_STORY` is in no series' own list, so it is added here. The constant is declared further
 * down, which works because the body reads it only when called; a call made before it is set would
 * throw.
 */
export const allCases = () => [...SERIES.flatMap(({ cases }) => cases), LONG_STORY];
/**
 * The `!` only quiets the compiler: an unknown id gives undefined. Whoever renames a case must
 * rename it in `COLLECTIONS` too.
 */
const caseNamed = (id: string) => allCases().find((one) => one.id === id)!;

/** Too long for the first two templates of its series, and it names none itself. */
const LONG_STORY = work('long-story', null, ['一个很长的故事', 'A long story'], 'help', {
  top: [
    '昨天说今天做，今天说明天做，明天又是新的一天，真好',
    'Yesterday I said today. Today I say tomorrow. All is well.',
  ],
  bottom: ['拖延系统运行正常', 'Everything is on schedule'],
});

export type Collection = { key: string; title: string; subtitle?: string; cases: Case[] };

/**
 * Holds the very objects of the series, not copies, so a change to one shows in both. Hidden
 * series can be drawn on: `asleep` and `holiday` come from `chat`. A collection may also be empty,
 * like `soon`.
 */
export const COLLECTIONS: Collection[] = [
  {
    key: 'monday',
    title: both('周一生存包', 'Monday survival kit'),
    subtitle: both('撑过周一，就离周五近了一天', 'Survive Monday, and Friday is a day closer'),
    cases: [
      caseNamed('battery'),
      caseNamed('asleep'),
      caseNamed('until-friday'),
      LONG_STORY,
      caseNamed('type-zzzz'),
      caseNamed('got-up'),
      caseNamed('holiday'),
    ],
  },
  {
    key: 'soon',
    title: both('小熊新番', 'New bears'),
    subtitle: both('画师正在和熊谈条件', 'The artist is in talks with the bears'),
    cases: [],
  },
];

/**
 * Gives undefined for an unknown id. If two templates shared an id, the one in the earlier series
 * would win.
 */
export const templateNamed = (id: string): Template | undefined =>
  SERIES.flatMap(({ templates }) => templates).find((template) => template.id === id);

/**
 * Turns the slots into a record of the shape of `slotValues`: those of `award` give an object with
 * `title` and `saying`. Optional slots get their default too.
 */
export const defaultsOf = (slots: Slot[]) =>
  Object.fromEntries(slots.map(({ key, defaultValue }) => [key, defaultValue]));
