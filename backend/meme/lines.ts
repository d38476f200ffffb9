/*
 * Turns blocks of plain text, with both languages side by side, into lists of jokes. The parser
 * runs once for each block while the module loads, so what is exported is finished data. A line
 * becomes one bilingual text for each of its parts, and generate in generation.ts works on that
 * shape: it words the parts, fills in {about} and puts them into the slots in order. Nothing here
 * checks the notation, so a slip in a separator shows up only as an odd text. Whether the texts
 * fit their templates is tested in memes.test.ts.
 */
import { bilingual } from '../core/wording';

/** What the "generator" can say: one text for each slot of a series, in their order. */
export type Line = string[];

/**
 * "上｜下 = Above | Below" on each line. {about} stands for what the user wrote; a line is then
 * worded first and filled afterwards.
 */
const linesOf = (text: string): Line[] =>
  text
    .trim()
    .split('\n')
    .map((line) => {
      // The separator is an equals sign with a space on both sides, and it may stand only once in
      // a line: whatever follows a second one is dropped. The trim takes off the indentation of
      // the block, which would otherwise become part of the first text.
      const [chinese = '', english = ''] = line.trim().split(' = ');
      // The English parts are split at a plain bar between spaces, the Chinese ones at the
      // full-width bar without spaces. Mixing up the two leaves the parts unsplit.
      const translations = english.split(' | ');
      // The Chinese side decides how many parts there are. "电量 1%｜待办 99% = Battery 1% | To-do list
      // 99%" gives two texts, the first of them 电量 1% with Battery 1%. An English part too many is
      // lost, and where one is missing the Chinese text serves for both languages.
      return chinese.split('｜').map((part, index) => bilingual(part, translations[index] ?? part));
    });

/**
 * Fourteen lines of two parts, of which the first and the eleventh mention {about}. The shuffle
 * test counts on both facts: rounds of 5, 5 and 4 use them up, and with a subject given the first
 * line here is the first one shown. Adding, removing or reordering lines means adapting that test.
 */
export const TIRED = linesOf(`
  {about}使我快乐｜骗你的 = {about}? Love it | Just kidding
  我本来想努力｜是床先动的手 = I was going to try hard | The bed struck first
  早八人｜早已没个人样 = At work by eight | Human by noon
  电量 1%｜待办 99% = Battery 1% | To-do list 99%
  明天的我会搞定｜糟了，我就是明天的我 = Tomorrow's me will do it | Oh no. I'm tomorrow's me
  先睡一觉｜再决定要不要醒 = First, a nap | Then we'll discuss waking up
  身体在工位｜灵魂在海边 = Body at the desk | Soul at the beach
  距离下班｜还有一辈子 = Time until I can go home | One lifetime
  亲爱的周一｜请多关照别人 = Dear Monday | Please see other people
  咖啡喝了｜还是没开机 = Drank the coffee | Still won't boot
  {about}五分钟｜发呆两小时 = {about}: 5 minutes | Staring at a wall: 2 hours
  我没迟到｜是太阳早到了 = I'm not late | The sun came early
  累不累？｜零件都在，就是松了 = Tired? | All parts here, just loose
  我努力了｜但没完全努力 = I gave it my all | My all is small today
`);

/**
 * Here, too, only two of the fourteen lines mention {about}. generate moves such lines to the
 * front when the user named a subject, so a first round of five shows both and then three that
 * have nothing to do with it.
 */
export const STUBBORN = linesOf(`
  我没熬夜｜我在和月亮开会 = I didn't stay up | I had a call with the moon
  这不是拖延｜是灵感在排队 = Not procrastinating | Inspiration is in a queue
  钱没有消失｜只是不再陪我 = My money isn't gone | It's just seeing others
  我没摸鱼｜我在养鱼 = I'm not slacking | I'm thinking sideways
  {about}打不倒我｜我自己会躺下 = {about}? Can't floor me | I live on the floor
  我不困｜眼皮在做俯卧撑 = I'm not sleepy | My eyelids do push-ups
  我没加班｜我只是住这儿 = I'm not working late | I just live here now
  我很自律｜每天九点准时放弃 = So disciplined | I give up at 9 sharp
  周末有约｜和沙发 = I do have plans | The sofa said yes
  我没胖｜是衣服在减肥 = I didn't gain weight | My clothes are on a diet
  {about}？拿捏了｜被拿捏的是我 = {about}? Under control | I am, I mean
  方案没变｜变的是我的三观 = The plan hasn't changed | My view of life has
  我没生气｜我只是在冒热气 = I'm not angry | I'm steaming, like a bun
  不是不回你｜我在酝酿史诗 = Not ignoring you | I'm drafting an epic
`);

/**
 * {about} may stand in either part, or in both, as in the line with 尽头: generate looks for it in
 * all parts together and replaces each occurrence. Where it opens a part, the first letter of what
 * the user wrote is made a capital.
 */
export const UNHINGED = linesOf(`
  收到｜但没完全收到 = Noted | Not understood, but noted
  精神状态｜已进入省电模式 = State of mind | Power saving mode
  “简单改一下”｜于是宇宙重启了 = "Just a tiny change" | The universe rebooted
  今日份情绪稳定｜已售罄 = Today's inner peace | Sold out
  {about}的尽头｜是更多{about} = Today: {about} | Tomorrow: {about}
  会议纪要｜开了，散了，忘了 = Minutes of the meeting | We met. We left. We forgot.
  别催了｜我也在催我自己 = Don't rush me | I'm ignoring myself too
  截止日期｜我唯一的缪斯 = The deadline | My one true muse
  这个需求｜它有自己的想法 = This task has a life | I don't
  老板画的饼｜我已经吃撑了 = "We're like a family" | I don't call them back either
  我疯了吗？｜没有，只是{about} = Am I losing it? | Exhibit A: {about}
  打开电脑｜关上心门 = Laptop opens | Heart closes
  大局观｜先吃饭 = The big picture | Lunch first
  一切尽在掌握｜只是手有点滑 = It's all in my hands | They're a bit slippery
`);

/**
 * These lines have no bar, so each is a single text for a series with one slot. All of them
 * address somebody through {about}, which means that moving the lines with a subject to the front
 * leaves their order as it is. Without any subject the Chinese would begin with a bare comma;
 * generate uses the usualSubject of the series when the user wrote nothing.
 */
export const SULKS = linesOf(`
  {about}，我没生气，我只是安静到周五 = {about}, I'm not mad. I'm just silent until Friday.
  {about}，你继续，我就看看你能编多久 = Go on, {about}. I love fiction.
  {about}，我原谅你了，但我的小本本没有 = I forgive you, {about}. My notebook doesn't.
  {about}，我们扯平了，你欠我三杯奶茶 = We're even, {about}. You owe me three milk teas.
  {about}，我没在等你消息，我在给手机取暖 = Not waiting for your text, {about}. I'm keeping my phone warm.
  {about}，道歉不用多，奶茶要大杯 = Keep the apology short, {about}, and the milk tea large.
  {about}，我说“随便”，没说你真能随便 = I said "whatever", {about}. I didn't mean whatever.
  {about}，我没有不理你，我在节约用嘴 = Not ignoring you, {about}. I'm saving words.
  {about}，你对，你全对，你是对联 = You're right, {about}. Have a parade.
  {about}，我不吃醋，我只是爱吃酸的 = I'm not jealous, {about}. I just like things sour.
  {about}，给你三秒钟，哄我 = You have three seconds, {about}. Say something nice.
  {about}，我没哭，是眼睛在洗澡 = I'm not crying, {about}. My eyes are taking a bath.
  {about}，我不是小气，我是记性好 = Not petty, {about}. Just blessed with memory.
  {about}，别理我，但也别走太远 = Leave me alone, {about}. But not too far.
  {about}，我气消了，消到了肚子上 = My anger went down, {about}. To my tummy.
  {about}，我很好，好到不想说话 = I'm fine, {about}. Too fine to talk.
  {about}，这事过去了，去了我的备忘录 = It's in the past, {about}. And in my notes.
  {about}，我不记仇，一般当场就记完了 = I hold no grudges, {about}. I file them.
  {about}，你忙吧，我和空气聊得挺好 = Stay busy, {about}. The air and I are having a great chat.
  {about}，我不冷，是你的回复冷 = I'm not cold, {about}. Your replies are.
  {about}，你没错，是地球转错了方向 = It wasn't you, {about}. The Earth turned wrong.
  {about}，再不回我，我就自己回自己 = Answer me, {about}, or I'll reply to myself.
  {about}，我没翻白眼，我在看天气 = I didn't roll my eyes, {about}. I checked the weather.
  {about}，我数到三，二点九九了 = I'll count to three, {about}. 2.99…
  {about}，我大人有大量，量是一火锅 = I'm a generous soul, {about}. It costs one hotpot.
  {about}，我不闹，我只是有点响 = I'm not making a scene, {about}. I'm just loud.
  {about}，你可以走，薯片留下 = You may go, {about}. The crisps stay.
  {about}，我没躲你，我在和被子合体 = Not hiding, {about}. I'm one with the blanket.
  {about}，我说的是“哦”，不是“好” = I said "oh", {about}. Not "OK".
  {about}，嘴上说没事，脚已经在跺了 = "It's nothing," {about}. Tell that to my foot.
  {about}，我给你台阶了，你坐电梯 = I built you a bridge, {about}. You took a boat.
  {about}，我不是在笑，是脸抽筋了 = That's not a smile, {about}. It's a cramp.
  {about}，最后一次，这是第九个最后一次 = Last chance, {about}. The ninth last one.
  {about}，没有你我也行，就是有点不行 = I'm OK without you, {about}. Except for the OK part.
  {about}，我没拉黑你，我在给你放假 = You're not blocked, {about}. You're on holiday.
  {about}，想我就直说，别点赞了又取消 = Just say you miss me, {about}. I saw that un-like.
  {about}，我耳朵竖着，心是关着的 = My ears are up, {about}. My heart is closed for lunch.
  {about}，我不挑，满分就行 = I'm not picky, {about}. Perfect will do.
  {about}，给你发的句号，是有重量的 = That full stop, {about}, was heavy.
  {about}，好了，抱一下，算你赢 = Fine, {about}. One hug, and you win.
`);
