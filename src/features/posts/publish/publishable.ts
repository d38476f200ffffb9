import type { GalleryWork } from '@/features/gallery/works/schema';

/** A work that is neither public nor under review, and that no draft of a post holds. */
export const canBePublished = ({ status, draftPostId }: GalleryWork): boolean =>
  !draftPostId && (status === 'DRAFT' || status === 'REJECTED');

/** Only the first time can a work be described; afterwards it is published as it was. */
export const canBeDescribed = ({ status, sourceTaskId }: GalleryWork): boolean =>
  status === 'DRAFT' && Boolean(sourceTaskId);
