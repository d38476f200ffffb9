import { DownloadTask, File } from 'expo-file-system';

import type { DownloadOptions } from './files';

/**
 * Downloads what is still missing of a file, and leaves what has arrived when it fails. Only the
 * caller can tell whether the parts make a whole.
 */
export async function continueDownload(
  url: string,
  uri: string,
  options: Pick<DownloadOptions, 'signal' | 'onProgress'>,
): Promise<void> {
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
