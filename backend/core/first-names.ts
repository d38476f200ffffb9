import { toTraditional } from './traditional';
import type { Language } from './wording';

const pairsOf = (words: string) =>
  words
    .trim()
    .split(/\s+/)
    .map((pair) => pair.split('=') as [chinese: string, english: string]);

const TRAITS = pairsOf(
  '好奇的=Curious 快乐的=Cheerful 勇敢的=Brave 温柔的=Gentle 晒太阳的=Sunny 哼着歌的=Humming 自在的=Easy-going 闪亮的=Bright',
);
const BEINGS = pairsOf(
  '海獭=Otter 云雀=Lark 松鼠=Squirrel 鲸鱼=Whale 银杏=Ginkgo 狐狸=Fox 风筝=Kite 企鹅=Penguin 柿子=Persimmon 海豚=Dolphin 麻雀=Sparrow 灯塔=Lighthouse 蒲公英=Dandelion',
);

/**
 * What somebody is called who has not chosen a name yet, in the language in which they signed up.
 * Like other names, it stays as it is for all readers. Each number gives another one: the lengths of
 * the two lists have no common factor, so all pairs come up before the first one does again.
 */
export function firstName(number: number, language: Language): string {
  const [trait, inEnglish] = TRAITS[number % TRAITS.length]!;
  const [being, beingInEnglish] = BEINGS[number % BEINGS.length]!;
  const round = Math.floor(number / (TRAITS.length * BEINGS.length));
  const end = round ? ` ${round + 1}` : '';
  if (language === 'en') return `${inEnglish} ${beingInEnglish}${end}`;
  const name = `${trait}${being}${end}`;
  return language === 'zh-hant' ? toTraditional(name) : name;
}
