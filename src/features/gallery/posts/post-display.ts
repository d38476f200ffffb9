import { i18n } from '@/lib/i18n/i18n';
import { buildImageDeliveryUrl } from '@/lib/image-delivery';

import { hasNonEmptyMediaUri, hasPositiveImageDimensions } from '../masonry/media-guards';
import { getGalleryWorkImageUrl, type WorkImageVariant } from '../works/work-image-url';
import type { GalleryPost, GalleryPostImage, GalleryPostWork, GalleryUserSummary } from './schema';

export type PostAttribution = {
  author: GalleryUserSummary;
  rootPostId: string;
  /** The source is gone, and the reblog has no pictures of its own to show. */
  sourceUnavailable: boolean;
};

export type PostDisplayContent = {
  title: string;
  /** The title that the author typed. */
  explicitTitle: string | null;
  body: string;
  images: GalleryPostImage[];
  works: GalleryPostWork[];
  attribution: PostAttribution | null;
  /** The source stands in place of the reblog. */
  quotesSource: boolean;
  /** The reblogger's own words beside a quoted source. */
  commentary: string | null;
};

type ShownPost = {
  title?: string | null;
  content: string;
  images: GalleryPostImage[];
  postWorks: GalleryPostWork[];
};

/** What every surface shows of a post: itself, or for a reblog without pictures its source. */
export function resolvePostDisplayContent(post: GalleryPost): PostDisplayContent {
  const { reblogOf } = post;
  const hasOwnMedia = post.images.length > 0 || availableWorks(post).length > 0;
  if (!reblogOf) return { ...show(post), attribution: null, quotesSource: false, commentary: null };

  const { author, root } = reblogOf;
  const attribution = {
    author,
    rootPostId: root?.id ?? post.rootPostId ?? '',
    sourceUnavailable: !root && !hasOwnMedia,
  };
  if (hasOwnMedia) return { ...show(post), attribution, quotesSource: false, commentary: null };

  const source = root ?? {
    title: reblogOf.title,
    content: reblogOf.contentPreview ?? '',
    images: [],
    postWorks: [],
  };
  const commentary = post.content.trim() || null;
  return { ...show(source), attribution, quotesSource: true, commentary };
}

function show(post: ShownPost) {
  const works = availableWorks(post);
  const explicitTitle = post.title?.trim() || null;
  return {
    title:
      explicitTitle ||
      works[0]?.title?.trim() ||
      post.content.trim().split(/\r?\n/, 1)[0] ||
      i18n._('a2omNV' /* Shared a work */),
    explicitTitle,
    body: post.content,
    images: post.images,
    works,
  };
}

const availableWorks = ({ postWorks }: ShownPost) => postWorks.filter((work) => !work.unavailable);

export type GalleryPostCover = {
  /** Names this picture in this post: lists recycle and reload it by this text. */
  key: string;
  url: string;
  width: number;
  height: number;
  workId?: string;
};

/** The first picture, else the first work's; later ones are never tried. */
export function resolveGalleryPostCover(
  postId: string,
  { images: [image], works: [work] }: Pick<PostDisplayContent, 'images' | 'works'>,
): GalleryPostCover | null {
  if (image) {
    const cover = coverOf(`${postId}:image:0`, image.url, image.width, image.height);
    if (cover) return cover;
  }
  if (!work) return null;
  const key = `${postId}:work:${work.id}`;
  const cover = coverOf(key, work.imageUrl, work.imageWidth, work.imageHeight);
  return cover && { ...cover, workId: work.id };
}

function coverOf(
  key: string,
  url: string | null | undefined,
  width: number | null | undefined,
  height: number | null | undefined,
): GalleryPostCover | null {
  if (!hasNonEmptyMediaUri(url) || !hasPositiveImageDimensions(width, height)) return null;
  return { key, url, width: width!, height: height! };
}

/** Takes one argument, so that it can filter a list as it is. */
export const hasGalleryPostCover = (post: GalleryPost): boolean =>
  resolveGalleryPostCover(post.id, resolvePostDisplayContent(post)) !== null;

export function getGalleryPostCoverUrl(
  { workId, url }: GalleryPostCover,
  variant: WorkImageVariant,
): string {
  if (workId) return getGalleryWorkImageUrl(workId, variant);
  return buildImageDeliveryUrl(url, variant === 'thumb' ? 'thumbnail' : variant);
}
