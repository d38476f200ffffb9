/** Linear colours of the screen from CIE XYZ, as profiles count it. */
const XYZ_TO_SCREEN = [
  [3.1338561, -1.6168667, -0.4906146],
  [-0.9787684, 1.9161415, 0.033454],
  [0.0719453, -0.2289914, 1.4052427],
] as const;

/** A JPEG or WebP has its profile near the beginning. That of a PNG is packed, and not found. */
const HEAD_BYTES = 256 * 1024;

/**
 * From the linear colours of a picture's file to those of the screen, row by row. Null when they are
 * the same, as in most files.
 */
export function screenColourMatrix(file: Uint8Array): number[][] | null {
  const head = file.subarray(0, HEAD_BYTES);
  const view = new DataView(head.buffer, head.byteOffset, head.length);
  const start = find(head, 'acsp') - 36;
  if (start < 0) return null;
  // The table of what the profile holds begins here: a name, a place and a length for each.
  const colours: number[][] = [];
  for (const name of ['rXYZ', 'gXYZ', 'bXYZ']) {
    const entry = find(head, name, start + 132);
    // Profiles of printers and of grey pictures have no such colours, and others may end too soon.
    if (entry < 0 || entry + 8 > head.length) return null;
    const place = start + view.getUint32(entry + 4);
    if (place + 20 > head.length) return null;
    colours.push([8, 12, 16].map((offset) => view.getInt32(place + offset) / 65_536));
  }
  const matrix = XYZ_TO_SCREEN.map((row) =>
    colours.map((xyz) => row.reduce((sum, part, axis) => sum + part * xyz[axis]!, 0)),
  );
  const isSame = matrix.flat().every((part, at) => Math.abs(part - Number(at % 4 === 0)) < 0.02);
  return isSame ? null : matrix;
}

function find(bytes: Uint8Array, name: string, from = 0): number {
  const codes = [...name].map((letter) => letter.charCodeAt(0));
  let at = bytes.indexOf(codes[0]!, from);
  while (at >= 0 && codes.some((code, index) => bytes[at + index] !== code)) {
    at = bytes.indexOf(codes[0]!, at + 1);
  }
  return at;
}
