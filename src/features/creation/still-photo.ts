import { pause } from '@/lib/pause';
import { cacheFolder, newFileName, openFile, writePieces } from '@/platform/files';

type Reader = {
  size: number;
  /** Gives fewer bytes than asked for when the file has changed meanwhile. */
  read: (offset: number, length: number) => Uint8Array;
};
type ByteRange = { offset: number; length: number };

const [SOI, EOI, SOS, APP1, APP2] = [0xd8, 0xd9, 0xda, 0xe1, 0xe2];
const PROBE_BYTES = 40;
const SCAN_BYTES = 65_536;
const COPY_BYTES = 262_144;

const XMP = ['http://ns.adobe.com/xap/1.0/', 'http://ns.adobe.com/xmp/extension/'];
const GAIN_MAP = 'urn:iso:std:iso:ts:21496:';
const MORE_PICTURES = 'MPF\0';
const XMP_OF_MORE = /MotionPhoto|MicroVideo|OLivePhoto|hdr-gain-map|hdrgainmap|GainMap/i;

const textOf = (bytes: Uint8Array): string => {
  let text = '';
  // A long list of arguments would not fit on the stack.
  for (let start = 0; start < bytes.length; start += 4096) {
    text += String.fromCharCode(...bytes.subarray(start, start + 4096));
  }
  return text;
};

/**
 * Finds the primary picture of a JPEG that holds more: a video, further pictures or a gain map. The
 * ranges leave these out, and the metadata that announces them. Null means that the file is to be
 * used as it is.
 */
export function jpegStillRanges(reader: Reader, forceStill = false): ByteRange[] | null {
  const read = (offset: number, length: number) => {
    if (offset + length > reader.size) throw new Error('Incomplete JPEG image');
    const bytes = reader.read(offset, length);
    if (bytes.length < length) throw new Error('Image changed while reading');
    return bytes;
  };
  if (reader.size < 4) return null;
  const [first, second] = read(0, 2);
  if (first !== 0xff || second !== SOI) return null;

  const ranges: ByteRange[] = [];
  let holdsMore = forceStill;
  let keptFrom = 0;
  const keepUntil = (end: number) => ranges.push({ offset: keptFrom, length: end - keptFrom });

  let position = 2;
  while (position < reader.size) {
    const [lead, marker] = read(position, 2);
    if (lead !== 0xff) throw new Error('Invalid JPEG marker');
    if (marker === 0xff) {
      position += 1;
      continue;
    }
    if (marker === EOI) {
      const end = position + 2;
      if (!holdsMore && end === reader.size) return null;
      keepUntil(end);
      return ranges;
    }
    const [high = 0, low = 0] = read(position + 2, 2);
    const length = high * 256 + low;
    const next = position + 2 + length;
    if (length < 2 || next > reader.size) throw new Error('Invalid JPEG segment');

    if (marker === APP1 || marker === APP2) {
      const payload = (most: number) => textOf(read(position + 4, Math.min(length - 2, most)));
      const start = payload(PROBE_BYTES);
      const isXmp = XMP.some((name) => start.startsWith(name));
      const tellsOfMore = start.startsWith(GAIN_MAP) || start.startsWith(MORE_PICTURES);
      if (tellsOfMore || (isXmp && XMP_OF_MORE.test(payload(length)))) holdsMore = true;
      if (isXmp || tellsOfMore) {
        keepUntil(position);
        keptFrom = next;
      }
    }
    position = marker === SOS ? endOfScan(next) : next;
  }
  throw new Error('JPEG image has no end marker');

  function endOfScan(from: number): number {
    for (let offset = from; offset < reader.size; offset += SCAN_BYTES) {
      const chunk = read(offset, Math.min(SCAN_BYTES, reader.size - offset));
      for (let at = chunk.indexOf(0xff); at >= 0; at = chunk.indexOf(0xff, at + 1)) {
        const after = chunk[at + 1] ?? read(offset + at + 1, 1)[0]!;
        const isData = after === 0 || after === 0xff || (after >= 0xd0 && after <= 0xd7);
        if (!isData) return offset + at;
      }
    }
    throw new Error('JPEG image has no end marker');
  }
}

/** Writes the primary picture into a file of its own. Gives the same address when it stands alone. */
export async function extractStaticJpeg(uri: string, forceStill = false): Promise<string> {
  if (!/^(file|content):\/\//.test(uri)) return uri;
  const file = await openFile(uri);
  try {
    const ranges = jpegStillRanges(file, forceStill);
    if (!ranges || (ranges.length === 1 && ranges[0]?.length === file.size)) return uri;
    const still = cacheFolder + newFileName('still-photo', 'jpg');
    await writePieces(still, piecesOf(file, ranges));
    return still;
  } finally {
    file.close();
  }
}

async function* piecesOf(file: Reader, ranges: ByteRange[]): AsyncGenerator<Uint8Array> {
  for (const { offset, length } of ranges) {
    for (let copied = 0; copied < length; copied += COPY_BYTES) {
      const wanted = Math.min(COPY_BYTES, length - copied);
      const piece = file.read(offset + copied, wanted);
      if (piece.length < wanted) {
        throw new Error('Image changed while extracting its still image');
      }
      yield piece;
      // Lets the screen answer touches in between.
      await pause();
    }
  }
}
