import { z } from 'zod';

import { readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';

const preferences = z.object({ service: z.boolean(), community: z.boolean() });

/** What each account wants to be told. These answers have no envelope. */
export const pushPreferences: Feature = ({ api }) => {
  const chosen = new Map<string, z.infer<typeof preferences>>();
  const of = (id: string) => chosen.get(id) ?? { service: true, community: true };
  api.get('/push/preferences', (call) => call.json(of(signedIn(call).id)));
  api.post('/push/preferences', async (call) => {
    const { id } = signedIn(call);
    const changes = await readBody(call, preferences.partial());
    chosen.set(id, { ...of(id), ...changes });
    return call.json(of(id));
  });
};
