import { parseArgs } from 'node:util';

const HELP = `
--port 8900     another port than 8787; with 0, any free one
--host 0.0.0.0  lets other machines in; no safe host for a network
`;

function readOptions() {
  try {
    const { values } = parseArgs({
      options: {
        help: { type: 'boolean', default: false },
        port: { type: 'string', default: '8787' },
        host: { type: 'string', default: '127.0.0.1' },
        /** Folder of the browser build to serve. */
        build: { type: 'string', default: 'dist/web' },
        /** Port of a running Metro, to serve the app from there in place of the build. */
        metro: { type: 'string' },
        /** Folder in which several stand-ins share the pictures that they have drawn. */
        pictures: { type: 'string' },
        /** Small pictures in place of large ones, for whoever does not look at them. */
        coarse: { type: 'boolean', default: false },
        /** No limits on repeated sign-in tries, and whoever signs up knows the app already. */
        generous: { type: 'boolean', default: false },
      },
    });
    const port = Number(values.port);
    if (!/^\d+$/.test(values.port) || port > 65535) {
      throw new Error(`--port takes a number up to 65535, not "${values.port}"`);
    }
    return { ...values, port };
  } catch (error) {
    console.error(`${(error as Error).message}\n${HELP}`);
    process.exit(1);
  }
}

/** How the command was called. One that cannot be run ends here. */
export const options = readOptions();

if (options.help) {
  console.log(HELP);
  process.exit();
}
