import { savePhoto } from '@/platform/photo-library';

import { ensureMediaLibraryWritePermission } from './media-permissions';

/** "blocked" when only the system's settings can allow it; the user has been shown the way there. */
export type SaveOutcome = 'saved' | 'denied' | 'blocked';

/**
 * Adds a picture of the app's own files to the user's photos. One that must be made first is made
 * once that is allowed. A failure is for the caller to tell.
 */
export async function savePicture(picture: string | (() => Promise<string>)): Promise<SaveOutcome> {
  const { granted, canAskAgain } = await ensureMediaLibraryWritePermission();
  if (!granted) return canAskAgain ? 'denied' : 'blocked';
  await savePhoto(typeof picture === 'string' ? picture : await picture());
  return 'saved';
}
