import type { District } from './district-tree';

/** The first syllable of each letter in the order of the dictionary. Nothing begins with I, U or V. */
const FIRST_OF_LETTER = [
  ['A', '阿'],
  ['B', '八'],
  ['C', '嚓'],
  ['D', '哒'],
  ['E', '妸'],
  ['F', '发'],
  ['G', '旮'],
  ['H', '哈'],
  ['J', '击'],
  ['K', '喀'],
  ['L', '垃'],
  ['M', '妈'],
  ['N', '拿'],
  ['O', '噢'],
  ['P', '啪'],
  ['Q', '七'],
  ['R', '呥'],
  ['S', '仨'],
  ['T', '他'],
  ['W', '挖'],
  ['X', '夕'],
  ['Y', '丫'],
  ['Z', '匝'],
] as const;
/** Characters with two readings, of which the dictionary takes the other one. */
const IN_PLACE_NAMES: Record<string, string> = { 重: 'C', 长: 'C', 厦: 'X' };
const OTHER = '#';

const { compare } = new Intl.Collator('zh-Hans');

/** The letter under which people look for a Chinese name. */
export function getInitial(name: string): string {
  const first = name.charAt(0);
  if (first < '\u4e00') return OTHER;
  const letter = FIRST_OF_LETTER.findLast(([, syllable]) => compare(first, syllable) >= 0);
  return IN_PLACE_NAMES[first] ?? letter?.[0] ?? OTHER;
}

/** In the order of the letters; within one, the districts keep theirs. */
export function groupByInitial(districts: District[], search = '') {
  const groups = new Map<string, District[]>();
  for (const district of districts) {
    if (!district.name.includes(search.trim())) continue;
    const initial = getInitial(district.name);
    groups.set(initial, [...(groups.get(initial) ?? []), district]);
  }
  return [...groups].sort(([one], [other]) => (one < other ? -1 : 1));
}
