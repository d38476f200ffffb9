import { DownloadTask, File } from 'expo-file-system';

import { type DownloadOptions, encodeSigns } from './files';

type Options = Pick<DownloadOptions, 'signal' | 'onProgress'>;

/**
 * Downloads what is still missing of a file, and leaves what has arrived when it fails. Only the
 * caller can tell whether the parts make a whole.
 */
export async function continueDownload(url: string, uri: string, options: Options): Promise<void> {
  // Android may leave a download that is cancelled between two pieces without an answer.
  const cancelled = new Promise<never>((_resolve, reject) => {
    const fail = () => reject(new Error('The download was cancelled'));
    options.signal?.addEventListener('abort', fail, { once: true });
  });
  await Promise.race([download(encodeSigns(url), uri, options), cancelled]);
}

async function download(url: string, uri: string, options: Options): Promise<void> {
  const file = new File(uri);
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  if (!file.exists || file.size === 0) {
    await new DownloadTask(url, file, options).downloadAsync();
    return;
  }
  const state = { url, fileUri: uri, isDirectory: false, resumeData: String(file.size) };
  try {
    await DownloadTask.fromSavable(state, options).resumeAsync();
  } catch (error) {
    // The server has nothing beyond this point, so it is another file by now.
    if (String(error).includes('HTTP 416')) file.delete();
    throw error;
  }
}
