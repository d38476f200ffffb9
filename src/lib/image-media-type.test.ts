/*
 * Checks the order in which the signs of a picture's type are believed.
 */
import { inferImageMimeType, isImageMimeType } from './image-media-type';

// "bmp" is not in the table, so the address decides, cut before its query. "constructor" must not
// find what every object inherits.
test.each([
  [{ mimeType: ' IMAGE/PNG; x=1', fileName: 'a.jpg' }, 'image/png'],
  [{ mimeType: 'application/octet-stream', fileName: 'IMG_1.HEIC' }, 'image/heic'],
  [{ mimeType: null, fileName: 'scan.bmp', uri: 'file:///a/b.png?v=1#x.jpg' }, 'image/png'],
  [{ fileName: 'scan.bmp' }, undefined],
  [{ fileName: 'constructor' }, undefined],
  [{}, undefined],
])('%j is %s', (file, type) => expect(inferImageMimeType(file)).toBe(type));

test.each([
  [' image/png ; x=1', true],
  ['video/mp4', false],
  [undefined, false],
])('%s is a picture: %s', (type, answer) => expect(isImageMimeType(type)).toBe(answer));
