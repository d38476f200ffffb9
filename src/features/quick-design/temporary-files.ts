import { disposableFolder } from '@/lib/disposable-folders';
import { getLogger } from '@/lib/logger';
import { deleteFile, listFolder, safeFileName, writeFile } from '@/platform/files';

import { getCreationRun, subscribeCreationRun } from './creation-run';

export const DESIGN_FOLDER = disposableFolder('quick-design');

/** Keeps a picture until the next design begins, and gives its file. One of its name is replaced. */
export function saveBytesToFile(bytes: Uint8Array, name: string): string {
  const uri = DESIGN_FOLDER + safeFileName(name);
  writeFile(uri, bytes);
  return uri;
}

/** For when a design ends. Files of a product that is being made stay until it is done. */
export function cleanupTempFiles(): void {
  const names = listSafely();
  if (!getCreationRun()) return remove(names);
  const stop = subscribeCreationRun(() => {
    if (getCreationRun()) return;
    stop();
    remove(names);
  });
}

function listSafely(): string[] {
  try {
    return listFolder(DESIGN_FOLDER);
  } catch {
    return [];
  }
}

function remove(names: string[]): void {
  try {
    for (const name of names) deleteFile(DESIGN_FOLDER + name);
  } catch (error) {
    getLogger('STORAGE').warn('Some temporary pictures stay', error);
  }
}
