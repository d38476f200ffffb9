import { Refusal } from '../core/refusal';
import { COMMUNITIES } from './texts';

/** The tags that people write into a text: "#cat" at its start or after a space. */
export function hashtags(text: string): string[] {
  const found = [...text.matchAll(/(?:^|\s)#([\p{L}\p{N}_-]+)/gu)].map(([, tag = '']) => tag);
  return [...new Map(found.map((tag) => [tag.toLowerCase(), tag])).values()].slice(0, 10);
}

/** Stands in for the review of texts: whoever wants to see a refusal writes this word. */
export function checkWords(...texts: (string | null | undefined)[]): void {
  if (texts.some((text) => text?.includes('违禁'))) throw new Refusal('CONTENT_REJECTED');
}

/** Only Parvelo itself writes the news. */
export const isOpenToPosts = (communityId: string) =>
  communityId !== 'news' && COMMUNITIES.some(({ id }) => id === communityId);
