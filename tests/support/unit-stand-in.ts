import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { getRequestListener } from '@hono/node-server';

import type { Feature } from '../../backend/core/feature';
import { createStandIn } from '../../backend/core/stand-in';
import { API_ORIGIN } from '../../src/lib/config';

/**
 * The stand-in backend inside a unit test, with features of the test's own. Until it stops, the
 * app's requests reach it, though the app knows it by the address that an emulator has for us.
 */
export async function startStandIn(features: Record<string, Feature>) {
  const standIn = createStandIn({ features, generous: true, serveWebApp: () => {} });
  // What the app needs beyond that, it could not rely on.
  standIn.answers.areLean = true;
  const server = createServer(getRequestListener(standIn.app.fetch));
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  const { fetch } = globalThis;
  globalThis.fetch = (input, init) => {
    const isAddress = typeof input === 'string' || input instanceof URL;
    return fetch(isAddress ? String(input).replace(API_ORIGIN, origin) : input, init);
  };
  const stop = () => {
    globalThis.fetch = fetch;
    server.closeAllConnections();
    server.close();
  };
  return { ...standIn, origin, stop };
}
