import { resolvePostDisplayContent } from '@/features/gallery/posts/post-display';
import type {
  GalleryPost,
  GalleryPostImage,
  GalleryPostWork,
} from '@/features/gallery/posts/schema';
import { getGalleryWorkImageUrl } from '@/features/gallery/works/work-image-url';
import { buildImageDeliveryUrl } from '@/lib/image-delivery';

import type { DetailImage } from './immersive-gallery';

/**
 * What the page of a post shows. One of its works can lead, as when its picture was pressed: then it
 * comes first, and gives title, template and prompt.
 */
export function resolvePostView(post: GalleryPost, leadingWorkId?: string) {
  const display = resolvePostDisplayContent(post);
  const { works, images, explicitTitle } = display;
  const named = works.find(({ id }) => id === leadingWorkId);
  const leadWork = named ?? works.find(({ templateId }) => templateId) ?? works[0];
  const templateWork = leadWork?.templateId ? leadWork : works.find(({ templateId }) => templateId);

  const pages = images.length > 0 ? images.map(pageOfImage) : works.map(pageOfWork);
  const first = named && pageOfWork(named);
  return {
    ...display,
    leadWork,
    templateWork,
    pages: first ? [first, ...pages.filter(({ url }) => url !== first.url)] : pages,
    title: explicitTitle || leadWork?.title?.trim() || works[0]?.title?.trim() || null,
  };
}

// Feeds have loaded these pictures, which show until the large ones have come.
const pageOfImage = (image: GalleryPostImage): DetailImage => ({
  ...image,
  preview: buildImageDeliveryUrl(image.url, 'card'),
  disclosure: image,
});
const pageOfWork = (work: GalleryPostWork): DetailImage => ({
  url: work.imageUrl,
  width: work.imageWidth,
  height: work.imageHeight,
  preview: getGalleryWorkImageUrl(work.id, 'card'),
  disclosure: work,
});
