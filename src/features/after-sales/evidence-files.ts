import { disposableFolder } from '@/lib/disposable-folders';
import { getLogger } from '@/lib/logger';
import { copyFile, deleteFile, fileExists } from '@/platform/files';

import { AfterSalesError } from './errors';
import { idSegment } from './identity';

/** Photos of what was wrong are private: none of them stays longer than the screen that shows it. */
const ROOT = disposableFolder('after-sales-evidence');

const logger = getLogger('STORAGE');

export const evidenceDirectory = (userId: string): string => `${ROOT}${idSegment(userId)}/`;

/** Copies a picture into the user's folder, under the given name. */
export function retainLocalEvidence(userId: string, sourceUri: string, localId: string): string {
  const [extension = '.jpg'] = /\.\w+$/.exec(sourceUri) ?? [];
  const uri = `${evidenceDirectory(userId)}${localId}${extension}`;
  try {
    copyFile(sourceUri, uri);
  } catch {
    removeEvidenceFile(uri);
    throw new AfterSalesError('INVALID_IMAGE');
  }
  return uri;
}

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
