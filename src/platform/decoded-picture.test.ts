/** @jest-environment ./tests/support/drawing-environment.js */
import { FilterMode, MipmapMode, Skia } from '@shopify/react-native-skia';

import { colourAt, drawnPicture, pngOf } from '../../tests/support/drawn-picture';
import { decodePicture } from './decoded-picture.web';

test('a red edge stays red when the picture is drawn smaller', () => {
  const png = pngOf(drawnPicture(16, 16, [['#ff0000ff', 0, 0, 6, 16]]));
  const picture = decodePicture(Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(png))!)!;
  const surface = Skia.Surface.Make(4, 4)!;
  surface.getCanvas().scale(1 / 4, 1 / 4);
  surface.getCanvas().drawImageOptions(picture, 0, 0, FilterMode.Linear, MipmapMode.Linear);
  expect(colourAt(surface.makeImageSnapshot(), 1, 1)).toMatch(/^#ff0000[78]/);
});
