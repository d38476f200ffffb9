/** @jest-environment ./tests/support/drawing-environment.js */
import { drawnPicture, pngOf } from '../../../../tests/support/drawn-picture';
import { cacheFolder, fileExists, writeFile } from '../../../platform/files';
import { createLayer } from '../document';
import { drawArtwork } from './draw-artwork';

test('an artwork does without pictures that are gone, unless all of them are', async () => {
  const there = `${cacheFolder}there.png`;
  writeFile(there, pngOf(drawnPicture(4, 4, [['red', 0, 0, 4, 4]])));
  const draw = (...uris: string[]) =>
    drawArtwork(
      {
        ...{ ratio: '1:1', defaultAspectRatio: 1, selectedLayerId: null },
        layers: uris.map((uri) => createLayer(uri, 'Layer')),
      },
      { frameOf: () => ({ width: 100, height: 100 }), hasFailed: () => true },
    );
  const gone = `${cacheFolder}gone.png`;
  expect(fileExists(await draw(gone, there))).toBe(true);
  await expect(draw(gone, gone)).rejects.toThrow('None of the pictures');
});
