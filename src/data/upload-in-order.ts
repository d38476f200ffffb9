import { trackViewer } from './session';

/** The account has changed since the work began, and nothing more may be sent for it. */
export class AccountChangedError extends Error {
  override name = 'AccountChangedError';
}

/**
 * Uploads files one after the other, in their order. Ends with the first failure, and once somebody
 * else is signed in: what is left would land in their account.
 */
export async function uploadInOrder<File, Stored>(
  files: readonly File[],
  upload: (file: File) => Promise<Stored>,
  onProgress: (completed: number) => void,
): Promise<Stored[]> {
  const isSameViewer = trackViewer();
  const stored: Stored[] = [];
  for (const file of files) {
    if (!isSameViewer()) throw new AccountChangedError();
    stored.push(await upload(file));
    onProgress(stored.length);
  }
  if (!isSameViewer()) throw new AccountChangedError();
  return stored;
}
