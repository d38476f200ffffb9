import { randomUUID } from 'node:crypto';

import type { Hono } from 'hono';
import sharp from 'sharp';
import { z } from 'zod';

import { HERE, readForm, signedIn, type Env } from './answers';
import { deliver, readSize } from './delivery';
import { Refusal } from './refusal';

export type Uploads = ReturnType<typeof createUploads>;

/** A downloaded file keeps the ending of its address, and is taken for what that says. */
const ENDINGS: Record<string, string> = {
  'image/gif': '.gif',
  'image/jpeg': '.jpg',
  'image/png': '.png',
  'image/webp': '.webp',
};

/** As people see it: a camera stores a photo on its side, with a note of how to turn it. */
export async function measurePicture(file: File): Promise<{ width: number; height: number }> {
  return (await sharp(await file.arrayBuffer()).metadata()).autoOrient;
}

/** Keeps what people upload, and serves it again under the address that `keep` gives. */
export function createUploads(site: Hono<Env>) {
  const files = new Map<string, File>();

  site.get('/uploads/:name', (call) => {
    const file = files.get(call.req.param('name'));
    if (!file) throw new Refusal('NOT_FOUND');
    if (call.req.query('x-oss-process') && file.type.startsWith('image/')) {
      return deliver(
        call.req.path,
        async () => Buffer.from(await file.arrayBuffer()),
        readSize(call),
      );
    }
    return new Response(file, {
      // People choose the type of what they upload; it must not become a page of this host.
      headers: { 'Content-Type': file.type, 'Content-Security-Policy': 'sandbox' },
    });
  });

  /** For files that a later call names by their id, such as the pictures of a new product. */
  site.post('/api/upload', async (call) => {
    signedIn(call);
    const { file } = await readForm(call, z.object({ file: z.instanceof(File) }));
    return Response.json({ assetId: keep(file).split('/').at(-1) });
  });

  function keep(file: File): string {
    const name = randomUUID() + (ENDINGS[file.type] ?? '');
    files.set(name, file);
    return addressOf(name);
  }
  const addressOf = (assetId: string) => `${HERE}/uploads/${assetId}`;
  const read = (address: string): File | undefined => files.get(address.split('/').at(-1) ?? '');

  return {
    keep,
    addressOf,
    /** By its address or its id. */
    read,
    /** The address and size of a picture; without the size if it cannot be read. */
    async pictureOf(assetId: string): Promise<{ url: string; width?: number; height?: number }> {
      const file = read(assetId);
      return {
        url: addressOf(assetId),
        ...(file && (await measurePicture(file).catch(() => null))),
      };
    },
  };
}
