import { showError, showToast } from '@/components/ui/toast';
import { MINI_PROGRAM_ORIGINAL_ID } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { writeClipboard } from '@/platform/clipboard';
import { canShareFiles, shareFile, shareText } from '@/platform/share-file';
import { type MiniProgramCard, wechat, type WeChatScene } from '@/platform/wechat';

import { ensureWechatReady } from '@/features/wechat/wechat-app';

const logger = getLogger('SHARE');

/** What the user breaks off in the other app is no failure. */
const isCancel = (error: unknown) => error instanceof Error && /cancel|dismiss/.test(error.message);

/** For all that is to be shared and cannot be, also when its picture fails. */
export function reportShareFailure(message: string, error: unknown): void {
  if (isCancel(error)) return;
  logger.error(message, error);
  showError(i18n._('nFWe0x' /* Couldn't share. Please try again. */));
}

/** Sends a picture to a chat or to Moments. Never rejects. */
export async function shareImageToWechat(
  base64OrImageUri: string,
  scene: WeChatScene,
): Promise<void> {
  try {
    if (await ensureWechatReady()) await wechat.shareImage({ base64OrImageUri, scene });
  } catch (error) {
    reportShareFailure('Share image to WeChat failed', error);
  }
}

type SharedPage = Pick<MiniProgramCard, 'path' | 'webpageUrl' | 'title'> & {
  /** A file or an address; it is made once WeChat is known to be ready. */
  thumbnail?: () => Promise<string>;
  /** For the log: "shop mini program". */
  what: string;
};

/** Sends a card that opens a page of ours in WeChat. Never rejects. */
export async function shareMiniProgram(
  { thumbnail, what, ...page }: SharedPage,
  scene: WeChatScene,
): Promise<void> {
  try {
    if (!(await ensureWechatReady())) return;
    const thumbBase64OrImageUri = await thumbnail?.();
    await wechat.shareMiniProgram({
      id: MINI_PROGRAM_ORIGINAL_ID,
      type: 'release',
      ...page,
      scene,
      ...(thumbBase64OrImageUri && { thumbBase64OrImageUri }),
    });
  } catch (error) {
    reportShareFailure(`Share ${what} to ${scene} failed`, error);
  }
}

/** Offers a picture of the app's own files to other apps. Never rejects. */
export async function shareImageViaSystem(uri: string, dialogTitle?: string): Promise<void> {
  try {
    if (!(await canShareFiles())) {
      return showError(i18n._('G35PNf' /* This device can't share files */));
    }
    await shareFile(uri, {
      mimeType: 'image/png',
      dialogTitle: dialogTitle ?? i18n._('3cH9w_' /* Poster */),
    });
  } catch (error) {
    reportShareFailure('System share image failed', error);
  }
}

type SharedLink = { url: string; message: string; dialogTitle?: string };

/** Offers a text with a link below it to other apps. Never rejects. */
export async function shareLinkViaSystem({ url, message, dialogTitle }: SharedLink): Promise<void> {
  try {
    await shareText(`${message}\n${url}`, dialogTitle);
  } catch (error) {
    reportShareFailure('System share link failed', error);
  }
}

/** Copies a link, and tells the user and the caller whether that worked. Never rejects. */
export async function copyLink(url: string, failure = 'Copy link failed'): Promise<boolean> {
  try {
    await writeClipboard(url);
    showToast({ text: i18n._('85YKRQ' /* Link copied */), preset: 'success' });
    return true;
  } catch (error) {
    logger.error(failure, error);
    showError(i18n._('_qv1Zi' /* Couldn't copy. Please try again. */));
    return false;
  }
}

type Subject = SharedLink & {
  /** What WeChat shows of it. */
  card: () => Omit<SharedPage, 'webpageUrl'>;
  /** For the log. */
  copyFailure?: string;
};

/** The ways to send on what has a page of its own. None of them rejects. */
export function waysToShare({ card, copyFailure, ...link }: Subject) {
  const sendCard = (scene: WeChatScene) =>
    shareMiniProgram({ ...card(), webpageUrl: link.url }, scene);
  return {
    shareToWechat: () => sendCard('session'),
    shareToMoments: () => sendCard('timeline'),
    shareViaSystem: () => shareLinkViaSystem(link),
    copyLink: () => copyLink(link.url, copyFailure),
  };
}
