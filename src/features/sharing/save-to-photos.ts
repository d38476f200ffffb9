import { showError, showToast } from '@/components/ui/toast';
import { savePicture } from '@/features/pictures/save-picture';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { deleteFile } from '@/platform/files';

/**
 * Makes a picture file, adds it to the user's photos and says how that went. Of the file itself
 * nothing is left. Gives whether the picture is there now. Never rejects.
 */
export async function saveToPhotos(
  makePicture: () => Promise<string>,
  {
    savedText = i18n._('yayxNj' /* Saved to your photos */),
    failure,
    logger = getLogger('SHARE'),
  }: { savedText?: string; failure: string; logger?: ReturnType<typeof getLogger> },
): Promise<boolean> {
  let file: string | undefined;
  try {
    const outcome = await savePicture(async () => (file = await makePicture()));
    if (outcome === 'saved') showToast({ text: savedText, preset: 'success' });
    if (outcome === 'denied') {
      showError(i18n._('BB7gnn' /* Photo library access required to save images */));
    }
    return outcome === 'saved';
  } catch (error) {
    logger.error(failure, error);
    showError(i18n._('WleUlx' /* Couldn't save the image. Please try again. */));
    return false;
  } finally {
    if (file !== undefined) deleteFile(file);
  }
}
