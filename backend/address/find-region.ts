import { type Division, PROVINCES } from './district-tree';

/** A division, by its own name behind those that it lies in, and the places below it. */
type Place = { path: string[]; names: string[]; below: Place[] };
type Match = { place: Place; levels: number; start: number; end: number };

const PEOPLES =
  '土家|布依|哈尼|傈僳|景颇|朝鲜|蒙古|哈萨克|柯尔克孜|维吾尔|仫佬|毛南|撒拉|东乡|保安|裕固|塔吉克|锡伯|纳西|普米|独龙|拉祜|布朗|仡佬|达斡尔|壮|回|藏|苗|彝|侗|傣|白|羌|瑶|畲|黎|满|土|怒|佤|水|各';
const AUTONOMOUS = new RegExp(`(?<=..)(?:(?:${PEOPLES})族?)*自治(?=[区州县旗])`);
const SUFFIX = /(?<=..)(?:特别行政区|新区|地区|林区|[省市区县州盟旗])$/;
const GAP = /[\s,，/-]*(?:市辖区)?[\s,，/-]*/y;
/** "天河路" is a street, whatever "天河" may be. */
const STREET_NAME = /[东西南北中]?[一二三四]?(?:路|街|道|大道|巷|村)/y;

/** 甘孜藏族自治州 is also written 甘孜州 and 甘孜. */
function waysToWrite(name: string): string[] {
  const plain = name.replace(AUTONOMOUS, '');
  return [...new Set([name, plain, plain.replace(SUFFIX, '')])];
}

function placeOf({ name, children }: Division, parents: string[] = []): Place {
  const path = [...parents, name];
  const isStreet = path.length > 3;
  return {
    path,
    names: isStreet ? [name] : waysToWrite(name),
    below: children
      .map((child) => placeOf(child, path))
      .flatMap((child) => [child, ...child.below]),
  };
}

const placesByName = new Map<string, Place[]>();
for (const province of PROVINCES.map((division) => placeOf(division))) {
  for (const place of [province, ...province.below]) {
    if (place.path.length > 3) continue;
    // Many places share the short name of a district, which says little without its city.
    for (const name of place.path.length === 3 ? place.names.slice(0, 1) : place.names) {
      placesByName.set(name, [...(placesByName.get(name) ?? []), place]);
    }
  }
}
const LONGEST_NAME = Math.max(...[...placesByName.keys()].map((name) => name.length));

const matchAt = (pattern: RegExp, text: string, at: number): string => {
  pattern.lastIndex = at;
  return pattern.exec(text)?.[0] ?? '';
};

/** The end of the place's name if the text has it there, else 0. */
function endOfName({ names }: Place, text: string, at: number): number {
  const name = names.find((candidate) => text.startsWith(candidate, at));
  if (!name) return 0;
  const end = at + name.length;
  return name !== names[0] && matchAt(STREET_NAME, text, end) ? 0 : end;
}

/** Goes on from a place to the one below it that the text names next. */
function follow(text: string, match: Match): Match {
  const next = match.end + matchAt(GAP, text, match.end).length;
  const repeated = endOfName(match.place, text, next);
  if (repeated) return follow(text, { ...match, end: repeated });
  const found = match.place.below
    .map((place) => ({
      ...match,
      place,
      levels: match.levels + 1,
      end: endOfName(place, text, next),
    }))
    .filter(({ end }) => end > 0)
    .reduce<Match | null>((best, other) => (best && best.end >= other.end ? best : other), null);
  return found ? follow(text, found) : match;
}

/** The province, city, district and street that a text names, and where in it they stand. */
export function findRegion(text: string) {
  let best: Match[] = [];
  for (let start = 0; start < text.length; start += 1) {
    for (let length = 2; length <= LONGEST_NAME; length += 1) {
      for (const place of placesByName.get(text.slice(start, start + length)) ?? []) {
        const end = endOfName(place, text, start);
        if (!end) continue;
        const match = follow(text, { place, levels: 1, start, end });
        const isBetter = compare(match, best[0]);
        if (isBetter > 0) best = [match];
        else if (isBetter === 0) best.push(match);
      }
    }
  }
  const [first] = best;
  if (!first) return null;
  // Where several places have the name, nobody can tell in which city this one is.
  const isKnown = best.every(({ place }) => place.path.join() === first.place.path.join());
  const names = first.place.path.map((name, level, { length }) =>
    isKnown || level === length - 1 ? name : undefined,
  );
  return { names, start: first.start, end: first.end, levels: first.levels };
}

function compare(match: Match, best: Match | undefined): number {
  if (!best) return 1;
  return match.levels - best.levels || (match.start === best.start ? match.end - best.end : -1);
}
