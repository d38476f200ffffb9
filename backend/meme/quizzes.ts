/*
 * Holds the questions of two quizzes and works out who somebody is from their answers. The
 * questions are written as text and parsed once while the module loads. quizOf hands them out
 * without telling whom an option speaks for; resultOf takes the chosen numbers back, turns them
 * into votes and lets one of two functions evaluate these. Nothing is remembered in between, so
 * the answers have to arrive complete and in the order of the questions.
 */
import { bilingual, bilingualLines } from '../core/wording';
import { PERSONAS, type Persona, type QuizType } from './personas';

/**
 * speaksFor holds the votes that an option casts. It stays on the server.
 */
type Question = { text: string; options: { text: string; speaksFor: string[] }[] };

/**
 * A question, then its answers. Before "|" stands whom an answer speaks for: letters of a type, or
 * codes of personas.
 */
const questionsOf = (text: string): Question[] =>
  text
    .trim()
    .split(/\n\s*\n/)
    .map((block) => {
      // A blank line ends a question. If one is forgotten, the next question and its options are
      // read as further options of the one before.
      const [question = '', ...answers] = block.trim().split('\n');
      // bilingualLines returns a list, and as it is given a single line here, the first entry is
      // the one wanted.
      const [wording = ''] = bilingualLines(question);
      return {
        text: wording,
        options: answers.map((answer) => {
          const [whom = '', words = ''] = answer.trim().split(' | ');
          return { text: bilingualLines(words)[0] ?? '', speaksFor: whom.split(' ') };
        }),
      };
    });

/**
 * Each question sets the two letters of one pair against each other. E and I, S and N, and T and F
 * have six questions each, J and P have five, which makes 23. The first three pairs can therefore
 * end in a tie, the last cannot. Every pair needs at least one question, because mbtiResult
 * divides by the votes of both sides. A changed number of questions must be changed in the test,
 * too.
 */
const MBTI = questionsOf(`
  周五晚上，朋友临时叫你出门，你的第一反应是？ = Friday night. Friends call: come out, now. Your first thought?
  E | 鞋已经穿好了 = My shoes are on already
  I | 我的沙发会难过的 = My sofa would be sad

  买新手机，你会先看什么？ = A new phone. What do you look at first?
  S | 电池、内存、价格，一项一项比 = Battery, memory, price, line by line
  N | 想象我用它拍出一部电影 = The film that I will surely make with it

  朋友哭着说分手了，你先说什么？ = A friend cries: it's over. What do you say first?
  T | “来，从头说，我们分析一下” = "Right. Tell me everything, in order"
  F | 什么也不说，先抱住 = Nothing. Hug first

  旅行前一天，你的行李箱？ = The day before a trip, your suitcase is…
  J | 三天前就收好了，附清单 = packed for three days, with a list
  P | 还是空的，但我心里有数 = empty, but I have a feeling about it

  电梯里只有你和一个同事，你会？ = Only you and a colleague in the lift. You…
  E | 开口聊，十八楼聊成好友 = start talking, and are friends by floor 18
  I | 认真研究楼层按钮 = study the buttons with great care

  看菜谱做饭时，你？ = Cooking from a recipe, you…
  S | “三克盐”就是三克 = weigh three grams of salt
  N | 菜谱只是一种建议 = take it as one opinion of many

  队友的方案有个大漏洞，你？ = A teammate's plan has a big hole. You…
  T | 直接指出来，省大家的时间 = point at it, which saves everybody time
  F | 先夸两句，再小声说“不过” = say something nice, then a small "but"

  你的闹钟？ = Your alarm clock…
  J | 一个，响了就起 = One. It rings, I rise
  P | 七个，都是商量的意思 = Seven. Each is a suggestion

  聚会散场后，你？ = After a party, you…
  E | 问大家下一场去哪儿 = ask where the next one is
  I | 需要三天不说话来充电 = need three silent days to recharge

  看云的时候，你看到？ = Looking at clouds, you see…
  S | 要下雨了，得收衣服 = rain, and my laundry outside
  N | 一只骑自行车的鲸鱼 = a whale on a bicycle

  电影里的坏人有苦衷，你？ = The villain of the film had a hard childhood. You…
  T | 苦衷归苦衷，该抓还是抓 = see his point. Arrest him anyway
  F | 已经原谅他了，正在擦眼泪 = have forgiven him and need a tissue

  截止日期是周五，你什么时候动手？ = It's due on Friday. You begin on…
  J | 周一，分成五份 = Monday, in five equal parts
  P | 周四晚上，灵感才肯来 = Thursday night, when the muse arrives

  电话响了，是陌生号码？ = The phone rings. Unknown number.
  E | 接！说不定是好事 = Pick up! It could be good news
  I | 看着它响完，再查是谁 = Watch it ring, then look it up

  给别人指路，你会说？ = Somebody asks you the way. You say…
  S | “直走两百米，药店右转” = "200 metres, right at the chemist's"
  N | “往那种有感觉的方向走” = "Follow the street that feels right"

  收到一份不喜欢的礼物，你？ = A present that you don't like at all. You…
  T | 说谢谢，然后问能不能换 = say thanks, and ask for the receipt
  F | 演出今年最好的一场惊喜 = give the performance of the year

  桌面上的文件？ = The files on your desktop…
  J | 按年月日放进文件夹 = live in folders, by date
  P | “最终版”“最终版2”“真的最终版” = "final", "final2", "really final"

  排队的时候，你？ = Waiting in a queue, you…
  E | 和前后的人都认识了 = know the people before and behind you
  I | 戴上耳机，假装在听歌 = put on earphones and play nothing

  听别人讲故事，你更在意？ = Somebody tells a story. You want to know…
  S | 后来呢？具体几点？ = what happened, and at what time exactly
  N | 这说明了人生的什么 = what it says about life

  玩桌游时，朋友想悔一步，你？ = A board game. A friend wants to take back a move.
  T | 规则就是规则 = Rules are rules
  F | 好啦好啦，就这一次，第四次 = Fine, just this once. For the fourth time

  周末的计划？ = Your plan for the weekend?
  J | 九点早餐，十点洗衣，十一点开心 = 9 breakfast, 10 laundry, 11 fun
  P | 周末本身就是计划 = The weekend is the plan

  群里有人问“在吗”，你？ = Somebody writes "are you there?". You…
  E | 秒回：在在在，什么事 = answer at once: yes, yes, what is it?
  I | 先关掉手机，想想人生 = turn off the phone and consider life

  夜里睡不着，你在想？ = You can't sleep. What's on your mind?
  S | 门锁了没有 = Whether the door is locked
  N | 宇宙的外面是什么颜色 = What colour is outside the universe

  植物枯了，你的想法是？ = Your plant has died. You think…
  T | 水浇多了，下次每周一次 = too much water. Once a week next time
  F | 对不起，我应该多陪陪你 = I'm sorry. I should have talked to you more
`);

/**
 * Each option votes for two personas, and no code appears twice within a question, so twelve
 * answers give 24 votes and at most one per question for any persona. The personas are not offered
 * equally often: HMMM appears in ten questions, BOSS in eight. sbtiResult makes up for this in its
 * score. A code that is misspelled here is not reported; its votes simply count for nobody.
 */
const SBTI = questionsOf(`
  早上被闹钟叫醒，你的第一句话是？ = The alarm rings. Your first words?
  ZZZZ LATE | 再五分钟，我发誓 = Five more minutes, I swear
  GRRR WOC! | 谁！几点！啊！ = Who! What time! Aah!
  NOMS OKOK | 早饭吃什么？ = What's for breakfast?
  BOSS STAR | 世界，我来了 = World, here I come

  点外卖时，你？ = Ordering food, you…
  NOMS STAR | 凑满减，一不小心点了四份 = reach the discount, with four dinners
  OKOK LATE | 你点吧，我都行 = say "you choose, anything is fine"
  HMMM SOBS | 看了一小时评价，饿哭了 = read reviews for an hour, crying
  SOLO ZZZZ | 一人份，不用餐具，谢谢 = one portion, no cutlery, no talk

  老板说“来一下我办公室”，你？ = "Come to my office," says your boss.
  HMMM SOBS | 脑内已经收拾好东西走人了 = In my head I've packed already
  BOSS GRRR | 正好，我也有事找他 = Good, I wanted a word too
  WOC! STAR | 全公司都听见了我的“啊？” = The whole floor hears my "Huh?"
  LATE ZZZZ | 假装信号不好，虽然是当面说的 = Pretend the line is bad. He's in the room

  你在群聊里的角色是？ = Your part in the group chat?
  WOC! STAR | 发语音，六十秒，三条 = Voice messages. A minute each. Three
  SOLO ZZZZ | 潜水，深到看见鲸鱼 = So silent that I've met whales
  OKOK NOMS | 发“哈哈哈”和美食图 = "Hahaha", and pictures of food
  HMMM LATE | 打了删，删了打，最后没发 = Type, delete, type, delete, nothing

  看感人的广告时？ = A touching advert is on.
  SOBS STAR | 已哭，并且要求重播 = I'm in tears and want it again
  SOLO GRRR | 这是洋葱，和我没关系 = That's onions. Nothing to do with me
  NOMS OKOK | 那个汤看起来不错 = That soup looks good
  BOSS HMMM | 预算不低，转化应该一般 = Big budget. Poor return, I'd say

  有人插队，你？ = Somebody jumps the queue.
  GRRR BOSS | “同学，队尾在那边” = "Excuse me. The end is over there"
  SOBS OKOK | 可能他真的很急吧 = Perhaps he's in a real hurry
  HMMM SOLO | 用眼神写了一篇八百字作文 = I write an essay, with my eyes
  WOC! LATE | 啊？排队了吗？ = Huh? There's a queue?

  约好三点见，现在两点五十，你在？ = You meet at three. It's ten to. Where are you?
  LATE ZZZZ | 床上，但我说“在路上了” = In bed, writing "on my way"
  BOSS SOLO | 到了，顺便把菜点好了 = There, and I've ordered
  STAR NOMS | 换第五套衣服 = In outfit number five
  HMMM SOBS | 到了，但不敢第一个进去 = There, but too shy to go in first

  手机只剩 3% 的电，你？ = Your phone is down to 3%.
  WOC! SOBS | 发朋友圈和大家告别 = I post a farewell to everybody
  ZZZZ OKOK | 挺好，我们一起休息 = Good. We'll both have a rest
  BOSS GRRR | 谁有充电器，现在 = Who has a charger? Now
  SOLO HMMM | 终于，没人找得到我了 = At last, nobody can find me

  你的购物车里躺着？ = What lies in your shopping cart?
  STAR WOC! | 一件亮片外套，等一个场合 = A sequin jacket, waiting for its day
  NOMS ZZZZ | 零食和一个更大的枕头 = Snacks, and a bigger pillow
  HMMM LATE | 去年的东西，还在考虑 = Last year's things. I'm still thinking
  OKOK SOBS | 给别人买的礼物 = Presents for others

  吵架之后，你？ = After a row, you…
  GRRR NOMS | 三十秒就好了，吃饭去吗 = I'm fine in 30 seconds. Dinner?
  HMMM SOLO | 洗澡时才想到怎么回嘴 = Find the perfect answer in the shower
  SOBS OKOK | 先道歉，再想想我错哪儿了 = Say sorry, then wonder what for
  BOSS STAR | 复盘，并做成了幻灯片 = Hold a review, with slides

  如果中了五百万，你先？ = You win five million. First thing?
  WOC! GRRR | 尖叫，直到邻居报警 = Scream until the neighbours call
  ZZZZ SOLO | 关机，睡到下个月 = Phone off, sleep until next month
  NOMS OKOK | 请所有人吃火锅 = Hotpot for everybody
  BOSS LATE | 明天再说，反正钱不会跑 = Tomorrow. Money doesn't run

  选一句当墓志铭，啊不，签名： = Pick your epitaph. We mean, your status:
  LATE ZZZZ | “马上就来” = "Be right there"
  STAR WOC! | “掌声可以再热烈一点” = "I didn't quite hear the applause"
  SOLO HMMM | “已读” = "Seen"
  GRRR SOBS | “我没事！！！” = "I'M FINE!!!"
`);

const QUIZZES: Record<QuizType, Question[]> = { mbti: MBTI, sbti: SBTI };

/** Each option has a number of its own, which says nothing about its place. */
const numberOf = (place: number) => place + 1;

/**
 * The index sent along is what the client has to send back as its answer, and resultOf uses the
 * same numberOf to find the option again. Changing the numbering in one of the two alone would
 * assign answers to the wrong options.
 */
export function quizOf(type: QuizType) {
  const questions = QUIZZES[type].map(({ text, options }) => ({
    text,
    options: options.map((option, place) => ({ index: numberOf(place), text: option.text })),
  }));
  return { questions, total: questions.length };
}

/** What follows from the answers; null if they do not fit the questions. */
export function resultOf(type: QuizType, answers: number[]) {
  const questions = QUIZZES[type];
  // Looks up the option with the number that was sent for each question. The result has as many
  // entries as there are questions, with undefined where the number belongs to no option or the
  // answer is missing.
  const chosen = questions.map(({ options }, index) =>
    options.find((_option, place) => numberOf(place) === answers[index]),
  );
  // The length is compared separately because surplus answers would go unnoticed above, where only
  // the questions are walked through.
  if (answers.length !== questions.length || chosen.includes(undefined)) return null;
  // One flat list of all votes, repeats included. With ["E", "S", "E"], count("E") is 2, and a
  // name without votes gives 0.
  const votes = chosen.flatMap((option) => option?.speaksFor ?? []);
  const count = (name: string) => votes.filter((vote) => vote === name).length;
  return type === 'mbti' ? mbtiResult(count) : sbtiResult(count);
}

/**
 * The order fixes how a type is spelled, and the pairs are also the keys in the answer. The first
 * letter of a pair is its left side.
 */
const DIMENSIONS = ['EI', 'SN', 'TF', 'JP'] as const;

/**
 * Decides each pair on its own and joins the winners to a code such as INTJ.
 */
function mbtiResult(count: (letter: string) => number) {
  const sides = DIMENSIONS.map((key) => {
    // Destructuring a string yields its characters, so "EI" gives E and I.
    const [left = '', right = ''] = key;
    const [one, other] = [count(left), count(right)];
    return {
      key,
      pref: one > other ? left : right,
      strength: Math.max(one, other) / (one + other),
    };
  });
  const code = sides.map(({ pref }) => pref).join('');
  // The strengths are shares between 0.5 and 1, not percentages, unlike matchScore in the other
  // quiz.
  return {
    mbti: code,
    mbtiCn: PERSONAS.mbti.find((persona) => persona.code === code)?.cn ?? '',
    preferenceStrength: Object.fromEntries(sides.map(({ key, strength }) => [key, strength])),
    dimensionPref: Object.fromEntries(sides.map(({ key, pref }) => [key, pref])),
  };
}

/** With fewer answers in common, nobody is like anybody. */
const LEAST_HITS = 4;
/**
 * Used for a persona that has no name, which at present is "404!".
 */
const NAMELESS = bilingual('查无此人', 'Nobody we know');

/**
 * Ranks all personas by their votes and picks the first, or "404!" if even the best has too few.
 */
function sbtiResult(count: (code: string) => number) {
  // Counts the questions in which a persona can be voted for at all, which is the most hits it can
  // reach. Options that were not chosen count as well.
  const mostPossible = (code: string) =>
    SBTI.filter(({ options }) => options.some(({ speaksFor }) => speaksFor.includes(code))).length;
  const matches = PERSONAS.sbti
    .map(({ code, cn = NAMELESS, intro = '' }: Persona) => {
      const hits = count(code);
      // The score is the share of possible hits in percent. Four hits are 50 for BOSS, who can
      // have eight, but 40 for HMMM, who can have ten. "404!" can have none, and dividing by 1
      // instead of 0 gives it a score of 0 rather than NaN.
      return {
        code,
        cn,
        intro,
        hits,
        matchScore: Math.round((hits / (mostPossible(code) || 1)) * 100),
      };
    })
    .sort((one, other) => other.hits - one.hits || other.matchScore - one.matchScore);
  // Hits count first and the score only separates equals, so with four hits each BOSS is ahead of
  // HMMM. If both are equal, the order in PERSONAS.sbti remains, as sorting is stable. The sort
  // works on the new list from map and leaves the shared one alone.
  const [best] = matches;
  // Three hits are not enough, four are. Votes that are spread widely can leave everybody below
  // that.
  const isLost = !best || best.hits < LEAST_HITS;
  // Should there be no "404!" among the personas, the best match is taken after all. The list must
  // not be empty, or there would be nobody to take.
  const primary = (isLost && matches.find(({ code }) => code === '404!')) || best!;
  // The pattern lists the hits in ranked order, highest first, so it does not tell which persona a
  // number belongs to. If nobody matched well enough, fallback is true and primary describes
  // "404!" with no hits, while allMatches still names the five that came closest.
  return {
    userPattern: matches.map(({ hits }) => hits).join('-'),
    primary: {
      code: primary.code,
      cn: primary.cn,
      intro: primary.intro,
      matchScore: primary.matchScore,
      fallback: isLost,
      dimensionHits: primary.hits,
      totalDims: SBTI.length,
    },
    allMatches: matches.slice(0, 5).map(({ code, cn, matchScore }) => ({ code, cn, matchScore })),
  };
}
