type BodySegment =
  | { type: 'text'; value: string }
  /** `value` is what the reader sees, and `tag` the name under which the tag has its page. */
  | { type: 'tag'; value: string; tag: string };

type Tag = { value: string; key: string };

const WORD_CHARACTER = /[\p{L}\p{N}_-]/u;
const isWordCharacter = (character: string | undefined) =>
  character !== undefined && WORD_CHARACTER.test(character);

/** Without "#" and repeats. The first way in which a tag is written counts. */
export function normalizeDetailTags(tags: readonly string[]): Tag[] {
  const byKey = new Map<string, Tag>();
  for (const tag of tags) {
    const value = tag.trim().replace(/^#+/, '').trim();
    const key = value.toLocaleLowerCase();
    if (value && !byKey.has(key)) byKey.set(key, { value, key });
  }
  return [...byKey.values()];
}

/**
 * Finds the tags of a post in its text, where they become links. Those that the text does not hold
 * follow at its end.
 */
export function resolveDetailBodySegments(
  body: string | null | undefined,
  tags: readonly string[],
): BodySegment[] {
  const text = body ?? '';
  const known = normalizeDetailTags(tags);
  const longestFirst = [...known].sort((one, other) => other.value.length - one.value.length);
  const used = new Set<string>();
  const segments: BodySegment[] = [];

  const addText = (value: string) => {
    const last = segments.at(-1);
    if (last?.type === 'text') last.value += value;
    else if (value) segments.push({ type: 'text', value });
  };
  const tagAt = (start: number) =>
    longestFirst.find(({ value, key }) => {
      const end = start + value.length;
      return text.slice(start, end).toLocaleLowerCase() === key && !isWordCharacter(text[end]);
    });

  let written = 0;
  let position = 0;
  while (position < text.length) {
    const canStart = text[position] === '#' && !isWordCharacter(text[position - 1]);
    const tag = canStart ? tagAt(position + 1) : undefined;
    if (!tag) {
      position += 1;
      continue;
    }
    const end = position + 1 + tag.value.length;
    addText(text.slice(written, position));
    segments.push({ type: 'tag', value: text.slice(position, end), tag: tag.value });
    used.add(tag.key);
    written = position = end;
  }
  addText(text.slice(written));

  const unused = known.filter(({ key }) => !used.has(key));
  if (unused.length > 0 && /\S$/.test(text)) addText(' ');
  unused.forEach(({ value }, index) => {
    if (index > 0) addText(' ');
    segments.push({ type: 'tag', value: `#${value}`, tag: value });
  });
  return segments;
}
