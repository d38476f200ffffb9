import { createHash } from 'node:crypto';

import { z } from 'zod';

import { HERE, ok, readBody } from '../core/answers';
import type { Feature } from '../core/feature';

/** A newer version of the app, as a test wants it. */
type Version = {
  versionName: string;
  versionCode?: number;
  releaseNotes?: string;
  forceUpdate?: boolean;
  /** Without a file, the app can only send people to the site. */
  hasFile?: boolean;
  /** The file arrives with other bytes than those that were released. */
  isAltered?: boolean;
};

const CHUNKS = 12;
const CHUNK_SIZE = 64 * 1024;
const CHUNK_DELAY_MS = 40;

const installedSchema = z.object({ versionCode: z.number() });

/** Tells an installed app whether a newer one is out, and serves its file; at first there is none. */
export const appUpdates: Feature<Version> = ({ api, site }) => {
  let newest: Version | null = null;

  api.post('/app/check-update', async (call) => {
    const installed = await readBody(call, installedSchema);
    const hasUpdate = newest !== null && (newest.versionCode ?? 2) > installed.versionCode;
    return ok({
      hasUpdate,
      forceUpdate: hasUpdate && Boolean(newest?.forceUpdate),
      latest: hasUpdate && newest ? releaseOf(newest) : null,
    });
  });

  site.get('/downloads/:file', (call) => {
    const bytes = apkOf(call.req.param('file').replace(/\.apk$/, ''));
    if (newest?.isAltered) bytes.fill('altered');
    const [, start] = /^bytes=(\d+)-$/.exec(call.req.header('Range') ?? '') ?? [];
    const rest = bytes.subarray(Number(start ?? 0));
    if (rest.length === 0) return new Response(null, { status: 416 });
    return new Response(slowly(rest), {
      status: start ? 206 : 200,
      headers: {
        'Content-Type': 'application/vnd.android.package-archive',
        'Content-Length': String(rest.length),
      },
    });
  });

  return { seed: (state) => (newest = state) };
};

function releaseOf({ versionName, versionCode = 2, releaseNotes = '', hasFile = true }: Version) {
  const bytes = apkOf(versionName);
  return {
    versionName,
    versionCode,
    releaseNotes,
    apkUrl: hasFile ? `${HERE}/downloads/${encodeURIComponent(versionName)}.apk` : null,
    apkSize: hasFile ? bytes.length : null,
    apkMd5: hasFile ? createHash('md5').update(bytes).digest('hex') : null,
    storeUrl: null,
    storeScheme: null,
  };
}

const apkOf = (versionName: string) => Buffer.alloc(CHUNKS * CHUNK_SIZE, `Parvelo ${versionName} `);

/** All at once, nobody could watch it arrive. */
function slowly(bytes: Buffer): ReadableStream {
  let sent = 0;
  return new ReadableStream({
    async pull(controller) {
      await new Promise((resolve) => setTimeout(resolve, CHUNK_DELAY_MS));
      controller.enqueue(bytes.subarray(sent, sent + CHUNK_SIZE));
      sent += CHUNK_SIZE;
      if (sent >= bytes.length) controller.close();
    },
  });
}
