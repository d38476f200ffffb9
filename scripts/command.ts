import { spawn } from 'node:child_process';
import { stripVTControlCharacters } from 'node:util';

type Settings = {
  env?: Record<string, string>;
  cwd?: string;
  /** Gets what the tool prints while it runs, piece by piece. */
  onOutput?: (text: string) => void;
};
export type Finished = { ok: boolean; output: string };

const running = new Set<ReturnType<typeof spawn>>();
process.on('exit', () => {
  // Each command leads a group of its own, which holds the helpers that it started.
  for (const { pid } of running) if (pid) process.kill(-pid, 'SIGTERM');
});
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
  process.on(signal, () => process.exit(130));
}

/** Names of files, also with spaces, for `run`. */
export const asArguments = (files: string[]): string =>
  files.map((file) => `'${file.replaceAll("'", `'\\''`)}'`).join(' ');

/** Runs a tool of the project and keeps what it prints to itself. */
export function run(
  command: string,
  { env = {}, cwd, onOutput }: Settings = {},
): Promise<Finished> {
  const child = spawn(command, {
    cwd,
    detached: true,
    env: { ...process.env, ...env, PATH: `${process.cwd()}/node_modules/.bin:${process.env.PATH}` },
    shell: true,
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  running.add(child);
  let output = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream.setEncoding('utf8').on('data', (text: string) => {
      output += text;
      onOutput?.(text);
    });
  }
  return new Promise((resolve) => {
    child.on('close', (status) => {
      running.delete(child);
      resolve({ ok: status === 0, output: stripVTControlCharacters(output).trim() });
    });
  });
}
