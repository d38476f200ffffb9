import { openWeChat } from '@/features/wechat/wechat-app';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';
import { cacheFolder, downloadFile, newFileName } from '@/platform/files';

import { saveToPhotos } from './save-to-photos';

/** Long enough to read that the picture is saved. */
const NOTICE_MS = 1200;
const DOWNLOAD_LIMIT_MS = 30_000;

/**
 * Saves a QR code to the photos and opens WeChat, where the user can scan it from there. Gives
 * whether it is saved. Never rejects.
 */
export async function saveQrAndOpenWeChat(imageUrl: string): Promise<boolean> {
  // Web pages name the picture, so its name counts for nothing here.
  const file = cacheFolder + newFileName('qr-code', 'png');
  const download = async () => {
    if (!/^https?:\/\//i.test(imageUrl)) throw new Error('Not an address of a picture');
    await downloadFile(imageUrl, file, { timeoutMs: DOWNLOAD_LIMIT_MS });
    return file;
  };
  const isSaved = await saveToPhotos(download, {
    savedText: i18n._('Yp2Ycn' /* Saved to your photos. Opening WeChat… */),
    failure: 'Failed to save QR image',
    logger: getLogger('NETWORK'),
  });
  if (!isSaved) return false;
  await pause(NOTICE_MS);
  void openWeChat();
  return true;
}
