/** An encoded frame as the browser's video encoder hands it out. */
type Frame = { data: Buffer; key: boolean };
type Film = {
  /**
   * Width and height must stay below 32768: the track header stores them shifted by 16 bits, and a
   * larger value would turn negative and make the buffer write throw.
   */
  width: number;
  height: number;
  framesPerSecond: number;
  /** The decoder settings (avcC) that came with the first frame. */
  settings: Buffer;
  /**
   * In the order of display, since no table of differing display times is written.
   */
  frames: Frame[];
};

const u16 = (...values: number[]) => {
  const buffer = Buffer.alloc(values.length * 2);
  values.forEach((value, index) => buffer.writeUInt16BE(value, index * 2));
  return buffer;
};
const u32 = (...values: number[]) => {
  const buffer = Buffer.alloc(values.length * 4);
  values.forEach((value, index) => buffer.writeUInt32BE(value, index * 4));
  return buffer;
};

/**
 * The length counts its own four bytes and the four of the type, so an empty box says 8. The type
 * must have exactly four characters, hence the space in `url `.
 */
function box(type: string, ...content: Buffer[]): Buffer {
  const body = Buffer.concat(content);
  return Buffer.concat([u32(body.length + 8), Buffer.from(type, 'latin1'), body]);
}

/** No rotation, no scaling. */
const MATRIX = u32(0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000);

/** An MP4 file with one H.264 track, whose index comes first so that playing starts at once. */
export function mp4({ width, height, framesPerSecond, settings, frames }: Film): Buffer {
  // Each frame lasts 1000 units: at 30 frames per second, 90 frames make 90000 units of 30000 a
  // second, or 3 seconds.
  const scale = framesPerSecond * 1000;
  const length = frames.length * 1000;
  // Frames are counted from 1 in this table, so a key frame at index 0 is listed as 1.
  const keys = frames.flatMap(({ key }, index) => (key ? [index + 1] : []));

  const picture = box(
    'avc1',
    u32(0, 1, 0, 0, 0, 0),
    u16(width, height),
    u32(0x480000, 0x480000, 0),
    u16(1),
    Buffer.alloc(32),
    u16(24, 0xffff),
    box('avcC', settings),
  );
  const start = box('ftyp', Buffer.from('isom\0\0\x02\0isomiso2avc1mp41', 'latin1'));
  const index = (dataAt: number) =>
    box(
      'moov',
      box(
        'mvhd',
        u32(0, 0, 0, scale, length, 0x10000, 0x1000000, 0, 0),
        MATRIX,
        u32(0, 0, 0, 0, 0, 0, 2),
      ),
      box(
        'trak',
        box('tkhd', u32(3, 0, 0, 1, 0, length, 0, 0, 0, 0), MATRIX, u32(width << 16, height << 16)),
        box(
          'mdia',
          box('mdhd', u32(0, 0, 0, scale, length), u16(0x55c4, 0)),
          box('hdlr', u32(0, 0), Buffer.from('vide'), u32(0, 0, 0), Buffer.from('\0')),
          box(
            'minf',
            box('vmhd', u32(1, 0, 0)),
            box('dinf', box('dref', u32(0, 1), box('url ', u32(1)))),
            box(
              'stbl',
              box('stsd', u32(0, 1), picture),
              box('stts', u32(0, 1, frames.length, 1000)),
              box('stss', u32(0, keys.length, ...keys)),
              box('stsc', u32(0, 1, 1, frames.length, 1)),
              box('stsz', u32(0, 0, frames.length, ...frames.map(({ data }) => data.length))),
              box('stco', u32(0, 1, dataAt)),
            ),
          ),
        ),
      ),
    );
  // The index comes before the data yet must state where the data starts. That position takes four
  // bytes whatever its value, so an index built with 0 has the final length. The 8 skips the
  // header of `mdat`.
  const dataAt = start.length + index(0).length + 8;
  return Buffer.concat([start, index(dataAt), box('mdat', ...frames.map(({ data }) => data))]);
}
