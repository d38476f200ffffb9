import { z } from 'zod';

import { ok, readBody } from './core/answers';
import type { Feature } from './core/feature';

type Release = {
  versionName: string;
  versionCode: number;
  apkUrl: string | null;
  apkSize: number | null;
  apkMd5: string | null;
  storeUrl: string | null;
  storeScheme: string | null;
  releaseNotes: string;
};
type Update = { latest: Release; forceUpdate?: boolean };

const installedSchema = z.object({ versionCode: z.number() });

/** Tells an installed app whether a newer one is out; at first there is none. */
export const appUpdates: Feature<Update> = ({ api }) => {
  let update: Update | null = null;

  api.post('/app/check-update', async (call) => {
    const { versionCode } = await readBody(call, installedSchema);
    const hasUpdate = update !== null && update.latest.versionCode > versionCode;
    return ok({
      hasUpdate,
      forceUpdate: hasUpdate && Boolean(update?.forceUpdate),
      latest: hasUpdate ? update?.latest : null,
    });
  });

  return { seed: (state) => (update = state) };
};
