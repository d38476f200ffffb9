import { disposableFolder } from '@/lib/disposable-folders';
import { getLogger } from '@/lib/logger';
import { deleteFile, fileExists } from '@/platform/files';

import { idSegment } from './identity';

/** Photos of what was wrong are private: none of them stays longer than the screen that shows it. */
const ROOT = disposableFolder('after-sales-evidence');

const logger = getLogger('STORAGE');

export const evidenceDirectory = (userId: string): string => `${ROOT}${idSegment(userId)}/`;

/** Leaves alone what lies elsewhere. Never throws. */
export function removeEvidenceFile(uri: string): void {
  try {
    const { href } = new URL(uri);
    if (href.startsWith(ROOT) && fileExists(uri)) deleteFile(uri);
  } catch (error) {
    logger.warn('Temporary after-sales evidence cleanup deferred', error);
  }
}

export const clearEvidenceFiles = (): void => deleteFile(ROOT);
