import { cacheFolder, deleteFile, listFolder } from '@/platform/files';

/** Folders in the cache whose files can be loaded or made again. Their own features fill them. */
const FOLDERS = [
  'after-sales-evidence',
  'creation-images',
  'meme',
  'mockup-assets',
  'picked',
  'post-images',
  'posters',
  'quick-design',
] as const;
/** How the names of such files begin that lie beside the folders. */
const LOOSE_FILES = /^(share-image-|still-photo)/;

export const disposableFolder = (name: (typeof FOLDERS)[number]): string =>
  `${cacheFolder}${name}/`;

/** Makes room on the phone. Whoever still shows one of these files would lose it. */
export function emptyDisposableFolders(): void {
  const looseFiles = listFolder(cacheFolder).filter((name) => LOOSE_FILES.test(name));
  for (const name of [...FOLDERS, ...looseFiles]) deleteFile(cacheFolder + name);
}
