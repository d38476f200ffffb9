import { savePhoto } from '@/platform/photo-library';

import { ensureMediaLibraryWritePermission } from './media-permissions';

/**
 * Adds a picture of the app's own files to the user's photos. A refused permission has been
 * explained by then; a failure is for the caller to tell.
 */
export async function savePicture(uri: string): Promise<'saved' | 'denied'> {
  const { granted } = await ensureMediaLibraryWritePermission();
  if (!granted) return 'denied';
  await savePhoto(uri);
  return 'saved';
}
