import { randomUUID } from 'node:crypto';

import type { Hono } from 'hono';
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

  return {
    keep,
    addressOf,
    /** By its address or its id. */
    read: (address: string): File | undefined => files.get(address.split('/').at(-1) ?? ''),
  };
}
