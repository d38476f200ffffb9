/** The server answered a download with something else than the file. */
export class DownloadError extends Error {
  override readonly name = 'DownloadError';

  constructor(readonly status: number) {
    super(`Download failed with status ${status}`);
  }
}
