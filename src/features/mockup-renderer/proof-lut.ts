import { STATIC_ASSET_ORIGIN } from '@/lib/config';
import { createRequestSignal } from '@/platform/request-signal';
import { readBytes } from '@/platform/response-bytes';

/** How each colour comes out in print: `gridSize` colours along red, then green, then blue. */
export type ProofLut = { gridSize: number; data: Uint8Array };

export const DEFAULT_PROOF_LUT_URL = `${STATIC_ASSET_ORIGIN}/mockup/cmyk/srgbProof_zododedo_g33.bin`;

/** Nothing else ends a download that has come to a halt, and every print waits for it. */
const DOWNLOAD_LIMIT_MS = 30_000;
const HEADER_BYTES = 16;
const MAGIC = [0x50, 0x4c, 0x55, 0x54];

export function parseLut(bytes: Uint8Array): ProofLut {
  if (bytes.length < HEADER_BYTES) throw new Error('PLUT too short');
  if (MAGIC.some((byte, index) => bytes[index] !== byte)) throw new Error('PLUT bad magic');
  const header = new DataView(bytes.buffer, bytes.byteOffset, HEADER_BYTES);
  const version = header.getUint16(4, true);
  if (version !== 1) throw new Error(`PLUT bad version ${version}`);
  const gridSize = header.getUint16(6, true);
  const expected = gridSize ** 3 * 4;
  const data = bytes.subarray(HEADER_BYTES);
  // A table without colours would turn every print black.
  if (data.length !== expected || gridSize === 0) {
    throw new Error(`PLUT payload ${data.length} != ${expected}`);
  }
  return { gridSize, data };
}

const loads = new Map<string, Promise<ProofLut>>();

/** Each table is fetched once. A failed load is forgotten, so that the next call tries again. */
export function loadProofLut(url?: string): Promise<ProofLut> {
  const address = url || DEFAULT_PROOF_LUT_URL;
  const known = loads.get(address);
  if (known) return known;
  const load = fetchLut(address);
  loads.set(address, load);
  load.catch(() => loads.delete(address));
  return load;
}

async function fetchLut(url: string): Promise<ProofLut> {
  const signal = createRequestSignal(null, DOWNLOAD_LIMIT_MS);
  const response = await fetch(url, { signal });
  if (!response.ok) throw new Error(`LUT fetch ${response.status}`);
  return parseLut(await readBytes(response, signal));
}
