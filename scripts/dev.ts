import { spawn } from 'node:child_process';
import { createServer, type AddressInfo } from 'node:net';
import { createInterface } from 'node:readline';
import { setTimeout as wait } from 'node:timers/promises';

import { listenFrom } from '../backend/core/listen-from';
import { options } from '../backend/core/options';
import { BROWSER_BUILD } from './web-build';

function findFreePort(first: number): Promise<number> {
  const server = createServer();
  listenFrom(first, server, options.host);
  return new Promise((resolve) => {
    server.on('listening', () => {
      const { port } = server.address() as AddressInfo;
      server.close(() => resolve(port));
    });
  });
}

const answers = (address: string) => fetch(address).then(Boolean, () => false);

/** The app from Metro behind the stand-in backend. Both show each change at once. */
async function main(): Promise<void> {
  console.log('Starting (the very first page takes up to a minute)');
  const port = await findFreePort(0);
  const metro = spawn('expo', ['start', '--port', String(port)], {
    // For CI, Metro would not watch the files.
    env: { ...process.env, ...BROWSER_BUILD, CI: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit());
  process.on('exit', () => metro.kill());
  metro.on('exit', () => process.exit(1));

  createInterface(metro.stdout).on('line', (line) => {
    // Its own address is not the one to open, and its debugger is not for browsers.
    if (!/^(Starting|Waiting on|Logs for|$)|React Native DevTools/.test(line)) console.log(line);
  });
  while (!(await answers(`http://localhost:${port}/status`))) await wait(200);

  console.log('After a change in backend/, the stand-in starts anew: sign in again then');
  // Chosen here, so that it comes back on the same port.
  const standInPort = await findFreePort(options.port);
  const call = [...process.argv.slice(2), `--port=${standInPort}`, `--metro=${port}`];
  const standIn = spawn('tsx', ['watch', '--clear-screen=false', 'backend/server.ts', ...call], {
    // Ctrl+C would reach it twice, and then it complains.
    detached: true,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  process.on('exit', () => standIn.kill());
}

void main();
