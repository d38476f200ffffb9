import type { Server } from 'node:http';
import { connect } from 'node:net';

import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { proxy } from 'hono/proxy';

import type { Env } from './answers';

/** Serves a browser build from the folder that `expo export` fills. */
export function serveBuild(app: Hono<Env>, folder: string): void {
  const page = serveStatic({ path: `${folder}/index.html` });
  // Their names change with their content. A browser that keeps them also keeps the compiled code.
  app.get('/_expo/static/*', async (call, next) => {
    await next();
    if (call.res.ok) call.header('Cache-Control', 'public, max-age=31536000, immutable');
  });
  app.get('*', serveStatic({ root: folder }));
  // Every path of the app is the same page, but a missing picture or script stays missing.
  app.get('*', (call, next) =>
    call.req.header('Accept')?.includes('text/html') ? page(call, next) : next(),
  );
}

/** Passes what nobody else answers on to Metro, which builds the app again as it changes. */
export function serveFromMetro(app: Hono<Env>, metroPort: number): void {
  app.all('*', (call) => {
    const { pathname, search } = new URL(call.req.url);
    return proxy(`http://localhost:${metroPort}${pathname}${search}`, call.req);
  });
}

/** Metro reports changes over a socket, which the page opens to the host that it came from. */
export function passSocketsToMetro(server: Server, metroPort: number): void {
  server.on('upgrade', (request, socket, head) => {
    const metro = connect(metroPort, 'localhost', () => {
      const headers = Object.entries(request.headers).map(([name, value]) => `${name}: ${value}`);
      metro.write([`GET ${request.url} HTTP/1.1`, ...headers, '', ''].join('\r\n'));
      metro.write(head);
      metro.pipe(socket).pipe(metro);
    });
    metro.on('error', () => socket.destroy());
    socket.on('error', () => metro.destroy());
  });
}
