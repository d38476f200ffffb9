import { randomUUID } from 'node:crypto';

import type { Hono } from 'hono';

import { HERE, Refusal, type Env } from './answers';
import { deliver, readSize } from './delivery';

export type Uploads = ReturnType<typeof createUploads>;

/** Keeps what people upload, and serves it again under the address that `keep` gives. */
export function createUploads(site: Hono<Env>) {
  const files = new Map<string, File>();

  site.get('/uploads/:id', (call) => {
    const file = files.get(call.req.param('id'));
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

  return {
    keep(file: File): string {
      const id = randomUUID();
      files.set(id, file);
      return `${HERE}/uploads/${id}`;
    },
    read: (address: string): File | undefined => files.get(address.split('/').at(-1) ?? ''),
  };
}
