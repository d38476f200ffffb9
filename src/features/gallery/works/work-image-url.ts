/*
 * Builds the address of a work's picture from the work's id and a size, and translates the app's
 * delivery presets into the sizes used here.
 */
import { apiPath } from '@/lib/api-path';
import { API_BASE_URL } from '@/lib/config';
import type { ImageDeliveryPreset } from '@/lib/image-delivery';

export type WorkImageVariant = 'thumb' | 'card' | 'preview' | 'detail';

const VARIANTS: Partial<Record<string, WorkImageVariant>> = {
  icon: 'thumb',
  thumbnail: 'thumb',
  card: 'card',
  preview: 'preview',
  detail: 'detail',
  large: 'detail',
} satisfies Record<ImageDeliveryPreset, WorkImageVariant>;

/** The picture of a work, which the backend serves by the work's id in a few sizes. */
export function getGalleryWorkImageUrl(
  workId: string,
  variant: WorkImageVariant,
  base = API_BASE_URL,
): string {
  const trimmed = base.replace(/\/+$/, '');
  // The base may come with or without `/api` and with slashes at its end: `host`, `host/` and
  // `host/api//` all become `host/api`, so the segment is never doubled.
  const apiBase = trimmed.endsWith('/api') ? trimmed : `${trimmed}/api`;
  return `${apiBase}${apiPath`/gallery/work-images/${workId}`}?variant=${variant}`;
}

/** @later */
export const resolveGalleryWorkImageVariant = (preset: string) => VARIANTS[preset];

/** @later */
export const getGalleryWorkImageDeliveryUrl = (
  workId: string,
  preset: ImageDeliveryPreset,
  base = API_BASE_URL,
) => getGalleryWorkImageUrl(workId, VARIANTS[preset] ?? 'detail', base);
