import { DOUBLE_TAP_MS } from '@/components/ui/past-double-tap';
import { showError, showToast } from '@/components/ui/toast';
import { savePicture } from '@/features/pictures/save-picture';
import { decodeBase64 } from '@/lib/base64';
import { disposableFolder } from '@/lib/disposable-folders';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';
import { downloadFile, DownloadError, newFileName, writeFile } from '@/platform/files';

export const MEME_FOLDER = disposableFolder('meme');

/** A stalled download would keep its button busy for as long as the screen is open. */
const DOWNLOAD_LIMIT_MS = 60_000;

const logger = getLogger('UI');

/** Keeps a drawn meme on the device, and gives its file. */
export async function saveBase64Png(base64: string): Promise<string> {
  const uri = MEME_FOLDER + newFileName('meme', 'png');
  writeFile(uri, decodeBase64(base64));
  return uri;
}

export async function downloadToCache(url: string): Promise<string> {
  const uri = MEME_FOLDER + newFileName('avatar', 'png');
  try {
    await downloadFile(url, uri, { timeoutMs: DOWNLOAD_LIMIT_MS });
  } catch (error) {
    throw error instanceof DownloadError ? new Error(`下载失败: HTTP ${error.status}`) : error;
  }
  return uri;
}

/** Adds a file to the user's photos, and says how it went. Never throws. */
export async function saveImageToAlbum(uri: string): Promise<boolean> {
  try {
    if ((await savePicture(uri)) !== 'saved') return false;
    showToast(i18n._('yayxNj' /* Saved to your photos */));
    // Its button stays busy, or the second tap of a double tap would save the picture once more.
    await pause(DOUBLE_TAP_MS);
    return true;
  } catch (error) {
    logger.error('Save image to album failed', error);
    showError(i18n._('0wZon9' /* Save failed, please try again */));
    return false;
  }
}
