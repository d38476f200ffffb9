import { z } from 'zod';

import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

/** Lengths in UTF-16 units, as text fields count them. */
export const WORK_PUBLISH_LIMITS = { title: 120, postText: 5000, tags: 10, tag: 30 } as const;

/** Its messages are in the language of the moment. */
export const createWorkPublishSchema = () =>
  z.object({
    title: z
      .string()
      .trim()
      .min(1, i18n._('5O3E6d' /* Enter a work title */))
      .refine(isUpTo(WORK_PUBLISH_LIMITS.title), i18n._('Ja-6jj' /* Up to 120 characters */)),
    postText: z
      .string()
      .refine(isUpTo(WORK_PUBLISH_LIMITS.postText), i18n._('YVXFzc' /* Up to 5,000 characters */)),
    tags: z
      .array(
        z
          .string()
          .trim()
          .min(1, i18n._('cni_ce' /* A tag can't be empty */))
          .refine(isUpTo(WORK_PUBLISH_LIMITS.tag), i18n._('CQx_tB' /* Up to 30 characters */)),
      )
      .max(WORK_PUBLISH_LIMITS.tags, i18n._('8NVlQb' /* You can add up to 10 tags */)),
    communityId: z.string().optional(),
    commentsEnabled: z.boolean(),
  });
export type WorkPublishValues = z.input<ReturnType<typeof createWorkPublishSchema>>;

const HASHTAG = /(?:^|\s)#([\p{L}\p{N}_-]+)/gu;
/** The one that is being written at the end of the text, wherever the cursor stands. */
const ACTIVE_HASHTAG = /(^|\s)#([^\s#]*)$/;

const keyOf = (tag: string) => tag.toLocaleLowerCase();
export const hasWorkTag = (tags: readonly string[], tag: string) =>
  tags.some((one) => keyOf(one) === keyOf(tag));

export const normalizeWorkTag = (tag: string) => tag.trim().replace(/^#+/, '').replace(/\s+/g, ' ');

/** The tags that a text holds. Those that are too long or too many are none. */
export const extractWorkHashtags = (text: string): string[] =>
  mergeWorkTags([...text.matchAll(HASHTAG)].map(([, tag = '']) => tag));

/** One list in which each tag stands once, as it was first written. Earlier lists go first. */
export function mergeWorkTags(...lists: (readonly string[] | string)[]): string[] {
  const merged: string[] = [];
  for (const candidate of lists.flat()) {
    const tag = normalizeWorkTag(candidate);
    const fits = tag !== '' && tag.length <= WORK_PUBLISH_LIMITS.tag;
    if (fits && !hasWorkTag(merged, tag)) merged.push(tag);
    if (merged.length === WORK_PUBLISH_LIMITS.tags) break;
  }
  return merged;
}

/** What follows the last "#", which may be nothing yet; null when no tag is being written. */
export const getActiveWorkTagQuery = (text: string): string | null =>
  ACTIVE_HASHTAG.exec(text)?.[2] ?? null;

/** Writes a tag at the end of the text, in place of one that is being written there. */
export function insertWorkHashtag(text: string, tag: string): string {
  const name = normalizeWorkTag(tag);
  if (!name) return text;
  if (ACTIVE_HASHTAG.test(text)) {
    return text.replace(ACTIVE_HASHTAG, (_match, space: string) => `${space}#${name} `);
  }
  return `${text}${/\S$/.test(text) ? ' ' : ''}#${name} `;
}

/** Takes a tag out wherever it stands by itself, and closes the gaps. */
export function removeWorkHashtag(text: string, tag: string): string {
  const name = normalizeWorkTag(tag);
  if (!name) return text;
  // Whatever else is escaped is an error in a pattern of this kind, such as "\-".
  const literal = name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  return text
    .replace(new RegExp(`(^|\\s)#${literal}(?=\\s|$)`, 'giu'), '$1')
    .replace(/[ \t]{2,}/g, ' ')
    .replace(/\n[ \t]+/g, '\n')
    .trimEnd();
}

/** Those that go on from what is being written; all of them once it is a tag of its own. */
export function suggestWorkTags(
  candidates: readonly string[],
  text: string,
  held: readonly string[],
): string[] {
  const written = getActiveWorkTagQuery(text) ?? '';
  const query = hasWorkTag(held, written) ? '' : keyOf(written);
  return candidates.filter((tag) => keyOf(tag).includes(query));
}

/** The text after a press on a suggested tag: without it if the text held it, otherwise with it. */
export function toggleWorkHashtag(text: string, tag: string, held: readonly string[]): string {
  if (hasWorkTag(held, tag)) return removeWorkHashtag(text, tag);
  const written = getActiveWorkTagQuery(text);
  const isFinished = written !== null && hasWorkTag(held, written);
  return insertWorkHashtag(isFinished ? `${text} ` : text, tag);
}
