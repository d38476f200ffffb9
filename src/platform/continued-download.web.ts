import { downloadFile } from './files';

export const continueDownload: typeof import('./continued-download').continueDownload =
  downloadFile;
