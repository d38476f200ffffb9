import { cacheFolder, readFile, writeFile } from '../../platform/files';
import { extractStaticJpeg, jpegStillRanges } from './still-photo';

const bytes = (...parts: (string | number[])[]): Buffer =>
  Buffer.concat(parts.map((part) => Buffer.from(part as string, 'latin1')));
const segment = (marker: number, payload: string): Buffer => {
  const length = payload.length + 2;
  return bytes([0xff, marker, length >> 8, length & 255], payload);
};

const START = bytes([0xff, 0xd8]);
const END = bytes([0xff, 0xd9]);
const EXIF = segment(0xe1, 'Exif\0\0');
const XMP = segment(0xe1, 'http://ns.adobe.com/xap/1.0/\0<x:xmpmeta/>');
const MOTION = segment(0xe1, 'http://ns.adobe.com/xap/1.0/\0<a GCamera:MotionPhoto="1"/>');
const FURTHER = segment(0xe2, 'MPF\0more');
/** Data with all that looks like a marker and is none. */
const scan = (data = 'abc') =>
  bytes([0xff, 0xda, 0, 3, 1], data, [0xff, 0, 0xff, 0xff, 0, 0xff, 0xd3]);

const still = (file: Buffer, forceStill = false) => {
  const read = (offset: number, length: number) => file.subarray(offset, offset + length);
  const ranges = jpegStillRanges({ size: file.length, read }, forceStill);
  return ranges && Buffer.concat(ranges.map(({ offset, length }) => read(offset, length)));
};

const plain = Buffer.concat([START, EXIF, scan(), END]);

test.each([
  ['a plain photo', plain, null],
  ['a photo with harmless metadata', Buffer.concat([START, XMP, scan(), END]), null],
  ['no JPEG', bytes([0x89, 0x50, 0x4e, 0x47]), null],
  ['three bytes', bytes([0xff, 0xd8, 0xff]), null],
  [
    'a video behind the photo',
    Buffer.concat([START, MOTION, EXIF, scan(), END, bytes('video')]),
    plain,
  ],
  ['further pictures', Buffer.concat([START, EXIF, FURTHER, scan(), END, START, END]), plain],
  ['two segments side by side', Buffer.concat([START, EXIF, XMP, MOTION, scan(), END]), plain],
  ['something without a name behind the photo', Buffer.concat([plain, bytes('junk')]), plain],
])('%s', (_case, file, expected) => {
  expect(still(file)).toEqual(expected);
});

test('the end is found where one piece of the file meets the next', () => {
  const long = Buffer.concat([START, scan('x'.repeat(65_536 - 8)), END]);
  expect(still(long, true)).toEqual(long);
});

test.each([
  ['JPEG image has no end marker', Buffer.concat([START, scan()]).subarray(0, -2)],
  ['Incomplete JPEG image', Buffer.concat([START, scan(), bytes([0xff])])],
  ['Invalid JPEG segment', bytes([0xff, 0xd8, 0xff, 0xe0, 0, 1, 0])],
  ['Invalid JPEG marker', Buffer.concat([START, EXIF, bytes([0, 0, 0])])],
])('a damaged photo: %s', (message, file) => {
  expect(() => still(file)).toThrow(message);
});

test('the still becomes a file of its own, and a plain photo stays where it is', async () => {
  const motion = `${cacheFolder}motion.jpg`;
  writeFile(motion, Buffer.concat([START, MOTION, EXIF, scan(), END, bytes('video')]));
  const uri = await extractStaticJpeg(motion);
  expect(Buffer.from(await readFile(uri))).toEqual(plain);
  expect(await extractStaticJpeg(uri)).toBe(uri);
  expect(await extractStaticJpeg('https://a.test/b.jpg')).toBe('https://a.test/b.jpg');
});
