import { Share } from 'react-native';

import { showToast } from '@/components/ui/toast';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { writeClipboard } from '@/platform/clipboard';
import { canShareFiles, shareFile } from '@/platform/share-file';

const logger = getLogger('SHARE');

/** Offers a picture of the app's own files to other apps. Never rejects. */
export async function shareImageViaSystem(uri: string, dialogTitle?: string): Promise<void> {
  try {
    if (!(await canShareFiles())) {
      const text = i18n._('G35PNf' /* This device can't share files */);
      return showToast({ text, preset: 'error' });
    }
    await shareFile(uri, {
      mimeType: 'image/png',
      dialogTitle: dialogTitle ?? i18n._('3cH9w_' /* Poster */),
    });
  } catch (error) {
    if (isCancel(error)) return;
    logger.error('System share image failed', error);
    showToast({ text: i18n._('nFWe0x' /* Couldn't share. Please try again. */), preset: 'error' });
  }
}

const isCancel = (error: unknown) => error instanceof Error && /cancel|dismiss/.test(error.message);

/** Offers a text with a link below it to other apps. Never rejects. */
export async function shareLinkViaSystem(message: string, url: string): Promise<void> {
  try {
    await Share.share({ message: `${message}\n${url}` });
  } catch (error) {
    if (isCancel(error)) return;
    logger.error('System share link failed', error);
    showToast({ text: i18n._('nFWe0x' /* Couldn't share. Please try again. */), preset: 'error' });
  }
}

/** Copies a link, and tells the user and the caller whether that worked. Never rejects. */
export async function copyLink(url: string): Promise<boolean> {
  try {
    await writeClipboard(url);
    showToast(i18n._('85YKRQ' /* Link copied */));
    return true;
  } catch {
    const text = i18n._('_qv1Zi' /* Couldn't copy. Please try again. */);
    showToast({ text, preset: 'error' });
    return false;
  }
}
