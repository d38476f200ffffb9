/*
 * Checks that parseLut splits a table into grid size and colours, and that it refuses damaged
 * tables with a telling message.
 */
import { parseLut } from './proof-lut';

/**
 * The payload length is set apart from the grid size, so that the two can disagree.
 */
const table = (gridSize: number, payload: number, { magic = 'PLUT', version = 1 } = {}) => {
  const bytes = new Uint8Array(16 + payload);
  bytes.set(Buffer.from(magic));
  new DataView(bytes.buffer).setUint16(4, version, true);
  new DataView(bytes.buffer).setUint16(6, gridSize, true);
  return bytes;
};

test('the colours follow the header', () => {
  const bytes = table(2, 32);
  bytes[16] = 7;
  // As a part of something larger, too.
  const { gridSize, data } = parseLut(Buffer.concat([Buffer.alloc(3), bytes]).subarray(3));
  expect([gridSize, data.length, data[0]]).toEqual([2, 32, 7]);
});

// A grid of 33 needs 33 * 33 * 33 * 4 = 143748 bytes, so one byte fewer or more is refused. A grid
// of 0 matches its empty payload and still fails.
test.each([
  [new Uint8Array(15), 'PLUT too short'],
  [table(2, 32, { magic: 'plut' }), 'PLUT bad magic'],
  [table(2, 32, { version: 2 }), 'PLUT bad version 2'],
  [table(33, 143_747), 'PLUT payload 143747 != 143748'],
  [table(33, 143_749), 'PLUT payload 143749 != 143748'],
  [table(0, 0), 'PLUT payload 0 != 0'],
  [table(65_535, 4), 'PLUT payload 4 != 1125848368021500'],
])('damaged table %#', (bytes, message) => {
  expect(() => parseLut(bytes)).toThrow(message);
});
