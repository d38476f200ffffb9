import { randomUUID } from 'node:crypto';

import sharp from 'sharp';

import type { Art } from '../art/artwork';
import { photographPrint } from '../art/photograph';
import { Refusal } from '../core/refusal';

const MOST_BYTES = 50 * 1024 * 1024;

type Photo = {
  ownerId: string;
  orderId: string;
  expiresAt: number;
  /** What the answer says it is. */
  type: string;
  read: () => Promise<Uint8Array>;
};

const ART: Art = { style: 'koi', seed: 'crooked' };

/** Photos that tests ask for by name. */
const SAMPLES = {
  jpeg: { type: 'image/jpeg', read: crookedPrint },
  png: {
    type: 'image/png; x=1',
    read: async () =>
      sharp(await crookedPrint())
        .png()
        .toBuffer(),
  },
  svg: { type: 'image/svg+xml', read: async () => Buffer.from('<svg/>') },
  junk: { type: 'image/jpeg', read: async () => Buffer.from('not a picture') },
};
export type SamplePhoto = keyof typeof SAMPLES;

async function crookedPrint(): Promise<Buffer> {
  return sharp(await photographPrint('tee.front', 'sand', ART, { width: 540 }))
    .rotate(9)
    .resize(420, 420, { fit: 'cover' })
    .extract({ left: 60, top: 60, width: 300, height: 300 })
    .jpeg()
    .toBuffer();
}

/** What buyers send as proof. Unlike other uploads, only they get to see it. */
export function createPhotos() {
  const photos = new Map<string, Photo>();
  const setting = { lastFor: 30 * 60_000 };

  const keep = (photo: Photo): string => {
    const id = randomUUID();
    photos.set(id, photo);
    return id;
  };

  return {
    setting,
    async take(file: File, ownerId: string, orderId: string) {
      if (file.size > MOST_BYTES) throw new Refusal('PAYLOAD_TOO_LARGE');
      const bytes = new Uint8Array(await file.arrayBuffer());
      const format = await sharp(bytes)
        .metadata()
        .then(
          (found) => found.format,
          () => undefined,
        );
      if (!format || format === 'svg') throw new Refusal('INVALID_IMAGE', { status: 400 });
      const expiresAt = Date.now() + setting.lastFor;
      const type = `image/${format}`;
      return {
        assetId: keep({ ownerId, orderId, expiresAt, type, read: async () => bytes }),
        expiresAt,
      };
    },
    sample: (name: SamplePhoto, ownerId: string, orderId: string): string =>
      keep({ ownerId, orderId, expiresAt: Infinity, ...SAMPLES[name] }),

    /** For a new request: they have to be the buyer's, for this order, and not too old. */
    check(ids: string[], ownerId: string, orderId: string): void {
      for (const id of ids) {
        const photo = photos.get(id);
        if (photo?.ownerId !== ownerId || photo.orderId !== orderId) {
          throw new Refusal('INVALID_INPUT');
        }
        if (photo.expiresAt <= Date.now()) throw new Refusal('IMAGE_EXPIRED', { status: 400 });
      }
    },
    async answer(id: string): Promise<Response> {
      const photo = photos.get(id);
      if (!photo) throw new Refusal('NOT_FOUND');
      return new Response(new Uint8Array(await photo.read()), {
        headers: { 'Content-Type': photo.type, 'Content-Security-Policy': 'sandbox' },
      });
    },
  };
}
