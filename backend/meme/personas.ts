/*
 * Lists the characters that a quiz can end with, each with its names and the features its avatar
 * is drawn from. The entries are plain data, built once while the module loads by two small
 * helpers. Other files find them by code: quizzes.ts to name a result, pictures.ts to draw one. A
 * code is therefore the link between the files, and changing it here alone breaks that link
 * without any error from the compiler.
 */
import { bilingual } from '../core/wording';
import type { Figure, Thing } from './drawing/figure';

/**
 * Serves as the key for the personas and for the questions alike, so a new type needs an entry in
 * both records. The schema in memes.ts lists the names once more.
 */
export type QuizType = 'mbti' | 'sbti';
export type Persona = {
  /**
   * Must be unique across both lists, because a case names its persona by code alone and
   * pictures.ts takes the first match.
   */
  code: string;
  /**
   * Holds the name in both languages, not just in Chinese. It may be missing; sbtiResult then puts
   * a general name in its place, and mbtiResult an empty text.
   */
  cn?: string;
  /**
   * Only the personas of the second quiz have one, and only its result shows it.
   */
  intro?: string;
  /** How its avatar looks. */
  ears: Figure['ears'];
  mood: Figure['mood'];
  /**
   * What the figure wears, holds or has around it. The list may be empty.
   */
  things: Thing[];
};

/**
 * Builds an entry without an intro. The name is given as a pair, Chinese first, and is spread into
 * the two arguments of bilingual.
 */
const persona = (
  code: string,
  name: [string, string],
  ears: Figure['ears'],
  mood: Figure['mood'],
  things: Thing[] = [],
): Persona => ({ code, cn: bilingual(...name), ears, mood, things });

/**
 * All sixteen combinations of the four pairs of letters are here, so any complete set of answers
 * finds its name. The letters must stand in the order of DIMENSIONS in quizzes.ts, since the code
 * is put together in that order and compared as a whole.
 */
const MBTI: Persona[] = [
  persona('INTJ', ['深夜军师', 'Midnight strategist'], 'cat', 'smug', ['glasses', 'cup']),
  persona('INTP', ['脑内开会的人', 'Mind in a meeting'], 'rabbit', 'tired', ['glasses', 'laptop']),
  persona('ENTJ', ['天生项目经理', 'Born in charge'], 'bear', 'cool', ['tie']),
  persona('ENTP', ['抬杠艺术家', 'Artist of the argument'], 'cat', 'cool', ['phone']),
  persona('INFJ', ['温柔预言家', 'Gentle prophet'], 'rabbit', 'pleading', ['heart']),
  persona('INFP', ['云上漫步者', 'Walks on clouds'], 'rabbit', 'pleading', ['blanket']),
  persona('ENFJ', ['气氛班长', 'Captain of good vibes'], 'bear', 'happy', ['heart']),
  persona('ENFP', ['快乐小狂风', 'A happy little storm'], 'cat', 'happy', ['partyHat']),
  persona('ISTJ', ['行走的备忘录', 'A walking to-do list'], 'bear', 'smug', ['tie', 'glasses']),
  persona('ISFJ', ['随身带纸巾的人', 'Always has tissues'], 'rabbit', 'happy', ['bow', 'cup']),
  persona('ESTJ', ['准点的闹钟', 'The alarm clock'], 'bear', 'angry', ['tie', 'fists']),
  persona('ESFJ', ['大家的暖宝宝', "Everybody's hot water bottle"], 'cat', 'happy', [
    'bow',
    'heart',
  ]),
  persona('ISTP', ['修理一切的人', 'Fixes everything'], 'cat', 'smug', ['phone']),
  persona('ISFP', ['低调的艺术家', 'Quietly an artist'], 'rabbit', 'sleeping', ['bow']),
  persona('ESTP', ['先冲再说', 'Jumps, then looks'], 'bear', 'cool', ['fists']),
  persona('ESFP', ['自带聚光灯', 'Brings a spotlight'], 'cat', 'happy', ['crown']),
];

/**
 * Adds the intro to a copy, so the persona passed in stays as it is.
 */
const silly = (intro: [string, string], known: Persona): Persona => ({
  ...known,
  intro: bilingual(...intro),
});

/**
 * The codes must be spelled exactly as in the questions, down to the exclamation mark in "WOC!",
 * or their votes are never counted. The order matters as well: where two personas have equal hits
 * and equal scores, the one that stands first here wins. The last entry, "404!", is meant for
 * answers that suit nobody. No question votes for it, sbtiResult looks it up by this very code,
 * and it has no name of its own.
 */
const SBTI: Persona[] = [
  silly(
    [
      '你对世界的反应总是晚半秒，但音量是别人的三倍。有你在，平平无奇的午饭也能成为大事件。',
      'You react half a second late and three times as loud. With you around, even lunch is an event.',
    ],
    persona('WOC!', ['惊叹号本人', 'The exclamation mark'], 'rabbit', 'shocked', ['fists']),
  ),
  silly(
    [
      '你没有下属，但大家还是会问你“那现在怎么办”。你也不知道，只是说得很有气势。',
      "Nobody works for you, yet everybody asks what to do next. You don't know either, but you say it well.",
    ],
    persona('BOSS', ['没有公司的总裁', 'CEO of nothing yet'], 'bear', 'cool', ['tie']),
  ),
  silly(
    [
      '睡眠不是你的爱好，是你的专业。闹钟对你来说只是一段背景音乐。',
      "Sleep isn't your hobby, it's your profession. To you, an alarm is just background music.",
    ],
    persona('ZZZZ', ['国家一级睡手', 'Olympic sleeper'], 'bear', 'sleeping', ['blanket']),
  ),
  silly(
    [
      '一个人吃火锅，一个人看电影，一个人笑出声。你不是孤单，你是包场。',
      "Hotpot for one, cinema for one, laughing for one. You're not lonely, you've booked the whole place.",
    ],
    persona('SOLO', ['单人包场', 'Party of one'], 'cat', 'smug', ['cup']),
  ),
  silly(
    [
      '你的情绪地图由餐厅组成。难过要吃，开心要吃，不知道吃什么的时候，先吃点再想。',
      'Your map of feelings is made of restaurants. Sad: eat. Happy: eat. Undecided: eat first, then decide.',
    ],
    persona('NOMS', ['干饭战略家', 'Head of snacks'], 'bear', 'happy', ['cup']),
  ),
  silly(
    [
      '你说“都可以”的时候是真的都可以。地球如果由你管理，会很和平，也会没有人做决定。',
      'When you say "anything is fine", it really is. A world run by you would be peaceful, and undecided.',
    ],
    persona('OKOK', ['都行大使', 'Ambassador of whatever'], 'rabbit', 'happy', ['heart']),
  ),
  silly(
    [
      '你不是迟到，你是让大家多期待一会儿。“我快到了”是你最好的作品，纯属虚构。',
      'You\'re not late, you build suspense. "Almost there" is your finest work of fiction.',
    ],
    persona('LATE', ['马上就到', 'Almost there'], 'cat', 'shocked', ['phone']),
  ),
  silly(
    [
      '别人看到的是一条消息，你看到的是三种语气、五种可能和一场尚未发生的误会。',
      "Others see a message. You see three tones, five meanings and a misunderstanding that hasn't happened yet.",
    ],
    persona('HMMM', ['过度解读家', 'Reads between all lines'], 'rabbit', 'tired', [
      'glasses',
      'phone',
    ]),
  ),
  silly(
    [
      '你的眼泪很有原则：广告可以哭，小狗可以哭，自己的事绝对不哭，除非有人问。',
      'Your tears have principles: adverts yes, puppies yes, your own troubles never. Unless somebody asks.',
    ],
    persona('SOBS', ['水做的勇士', 'A warrior made of water'], 'bear', 'crying', ['heart']),
  ),
  silly(
    [
      '你的脾气像微波炉：三十秒加热，叮一声，就好了。吵完架第一个问吃不吃饭的也是你。',
      "Your temper is a microwave: thirty seconds, ping, done. You're also the first to ask about dinner.",
    ],
    persona('GRRR', ['三十秒火山', '30-second volcano'], 'cat', 'angry', ['fists']),
  ),
  silly(
    [
      '生活是舞台，电梯也是，便利店收银台也是。你不是爱演，是观众太多。',
      "Life is a stage. So is the lift, and the checkout. You don't overact, there's just so much audience.",
    ],
    persona('STAR', ['便利店巨星', 'Corner shop superstar'], 'cat', 'pleading', ['crown']),
  ),
  {
    code: '404!',
    intro: bilingual(
      '你的人格暂时找不到了。它可能在外套口袋里，和去年的耳机放在一起。',
      "Your personality can't be found. Try the coat pocket where last year's earphones are.",
    ),
    ears: 'rabbit',
    mood: 'sleeping',
    things: ['laptop'],
  },
];

/**
 * The lists are handed out as they are, without copying, so whoever reads them must not sort or
 * change them in place.
 */
export const PERSONAS: Record<QuizType, Persona[]> = { mbti: MBTI, sbti: SBTI };
