import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { getRequestListener } from '@hono/node-server';
import { Hono } from 'hono';

import type { Env } from './answers';
import { createControls } from './controls';
import { deliverCoarsely } from './delivery';
import type { Feature } from './feature';
import { sharePictures } from './kept-pictures';
import { listenFrom } from './listen-from';
import { options } from './options';
import { USUAL_PASSWORD } from './people';
import { createStandIn } from './stand-in';
import { passSocketsToMetro, serveBuild, serveFromMetro } from './web-app';

const welcome = (address: string) => `
Parvelo is open at ${address}

To sign in, enter any mainland mobile number: its code appears here.
13800138000 is a settled user, with the password ${USUAL_PASSWORD}.
Ctrl+C ends it.
`;

/** Runs the stand-in, and tells its address to whoever started it. */
export function serveStandIn(features: Record<string, Feature>): void {
  const metroPort = Number(options.metro);
  const create = () =>
    createStandIn({
      features,
      generous: options.generous,
      serveWebApp: (app) =>
        metroPort ? serveFromMetro(app, metroPort) : serveBuild(app, options.build),
    });
  let current = create();
  if (options.pictures) sharePictures(options.pictures);
  if (options.coarse) deliverCoarsely();

  const root = new Hono<Env>();
  if (process.env.NODE_ENV !== 'production') {
    const startAfresh = () => (current = create());
    root.route(
      '/stand-in',
      createControls(() => current, startAfresh),
    );
  }
  root.all('*', (call) => current.app.fetch(call.req.raw, call.env));

  // After the usual five seconds, a busy machine closes connections with calls on their way.
  const server = createServer({ keepAliveTimeout: 60_000 }, getRequestListener(root.fetch));
  if (metroPort) passSocketsToMetro(server, metroPort);

  // Whoever started it as a helper may be gone without a word.
  process.on('disconnect', () => process.exit());

  server.on('listening', () => {
    const address = `http://localhost:${(server.address() as AddressInfo).port}`;
    if (process.send) process.send(address);
    else console.log(welcome(address));
  });
  listenFrom(options.port, server, options.host);
}
