import { READABLE_CONTENT_MAX_WIDTH } from '@/components/ui/tokens';

/** The width of a page divided by its height. */
export const DETAIL_GALLERY_ASPECT_RATIO = 0.75;

/** The free space under the actions where the system keeps none for itself. */
export const DETAIL_STICKY_ACTION_MIN_BOTTOM_INSET = 8;

export const resolveDetailGalleryWidth = (windowWidth: number): number =>
  Number.isFinite(windowWidth) ? Math.min(Math.max(windowWidth, 0), READABLE_CONTENT_MAX_WIDTH) : 0;

export const resolveDetailGalleryHeight = (windowWidth: number): number =>
  resolveDetailGalleryWidth(windowWidth) / DETAIL_GALLERY_ASPECT_RATIO;
