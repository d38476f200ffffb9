import { cacheFolder, fileExists, writeFile } from '@/platform/files';

import { disposableFolder, emptyDisposableFolders } from './disposable-folders';

test('only what can be had again is thrown away', () => {
  const disposable = [
    `${disposableFolder('picked')}photo.jpg`,
    `${disposableFolder('mockup-assets')}asset_1`,
    `${cacheFolder}share-image-7aigaz.img`,
    `${cacheFolder}still-photo_1.jpg`,
  ];
  const kept = [`${cacheFolder}fonts/brand.ttf`, `${cacheFolder}updates/app.apk`];
  for (const file of [...disposable, ...kept]) writeFile(file, 'content');
  emptyDisposableFolders();
  expect([...disposable, ...kept].filter(fileExists)).toEqual(kept);
  // Most of the folders are missing now.
  expect(emptyDisposableFolders).not.toThrow();
});
