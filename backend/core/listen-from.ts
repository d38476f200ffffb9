import type { Server } from 'node:net';

/** Opens a server at this port, or else at the next that is free. With 0, at any. */
export function listenFrom(port: number, server: Server, host: string): void {
  server.once('error', (error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE') throw error;
    console.log(`Port ${port} is busy, trying ${port + 1}`);
    listenFrom(port + 1, server, host);
  });
  server.listen(port, host);
}
