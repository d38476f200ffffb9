import { fork } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, rmSync } from 'node:fs';

import type { Commands } from '../../backend/core/controls';
import type { Seeds } from '../../backend/core/feature';
import type { NewPerson } from '../../backend/core/people';
import { matchesRoute } from '../../backend/core/route-pattern';
import type { Switch } from '../../backend/core/switches';
import type { features } from '../../backend/features';
import { fingerprint } from '../../scripts/fingerprint';

export type Backend = ReturnType<typeof talkTo>;

/** Starts a stand-in backend on a free port. It ends with `stop`, or with the process that asked. */
export async function startStandIn(
  options: string[] = [],
): Promise<Backend & { stop: () => void }> {
  const usual = ['--port', '0', '--generous', '--pictures', pictureFolder()];
  const child = fork('backend/server.ts', [...usual, ...options], {
    execArgv: ['--import', 'tsx'],
    env: { ...process.env, NODE_ENV: 'development' },
    // Its codes would drown the test's own output; what goes wrong in it must be seen.
    stdio: ['ignore', 'ignore', 'pipe', 'ipc'],
  });
  // Not inherited, so that the runner knows which test it belongs to.
  child.stderr?.on('data', (text) => process.stderr.write(text));
  const [origin] = await Promise.race([
    once(child, 'message'),
    once(child, 'exit').then(() => {
      throw new Error('The stand-in backend did not start');
    }),
  ]);
  return { ...talkTo(origin), stop: () => child.kill() };
}

const PICTURES = '.cache/pictures';

/** Stand-ins share what they have drawn, until something changes that they draw it from. */
function pictureFolder(): string {
  const folder = `${PICTURES}/${fingerprint(['backend', 'package-lock.json'])}`;
  if (!existsSync(folder)) rmSync(PICTURES, { recursive: true, force: true, maxRetries: 3 });
  return folder;
}

/**
 * Routes are written as "PATCH /palettes/moss", with the path below /api, or on the host for
 * pictures. ":id" stands for any segment, and "*" at the end for any rest.
 */
function talkTo(origin: string) {
  async function tell<Name extends keyof Commands>(
    name: Name,
    ...parts: Parameters<Commands[Name]>
  ): Promise<Awaited<ReturnType<Commands[Name]>>> {
    const body = JSON.stringify(parts);
    const response = await fetch(`${origin}/stand-in/${name}`, { method: 'POST', body });
    if (!response.ok) throw new Error(`Stand-in, ${name}: ${await response.text()}`);
    return (await response.json()).data;
  }

  let mayFail: string[] = [];
  async function arm(route: string, setting: Switch): Promise<number> {
    mayFail = [...mayFail, route, ...(setting.hidesIn ? [setting.hidesIn] : [])];
    return tell('arm', route, setting);
  }

  return {
    origin,

    async reset(): Promise<void> {
      mayFail = [];
      await tell('reset');
    },

    /** Puts features into a state, by the names of backend/features.ts, and adds people. */
    seed: (states: Seeds<typeof features> & { people?: NewPerson[] }) => tell('seed', states),

    /** The next call fails with a status, or meets what the setting says. */
    failNext: (route: string, failure: number | Switch) =>
      arm(route, typeof failure === 'number' ? { status: failure } : failure),

    /**
     * The next call acts, but the app gets only half of the answer. A change is then sent once more,
     * and fails only when it loses `times: 2`. What makes something new is looked for.
     */
    loseNextAnswer: (route: string, times = 1) => arm(route, { loseAnswer: true, times }),

    /** The same, and the app cannot look for what it has made. */
    loseTrackOfNext: (route: string, hidesIn: string) => arm(route, { loseAnswer: true, hidesIn }),

    /** The next call waits until the returned function is called, and then meets the rest. */
    async holdNext(route: string, then: Switch = {}): Promise<() => Promise<void>> {
      const id = await arm(route, { ...then, hold: true });
      return () => tell('release', id);
    },

    /** A journey provokes a refusal, such as a wrong password, so the browser may complain. */
    expectRefusal(route: string): void {
      mayFail = [...mayFail, route];
    },
    isExpectedToFail: (url: string): boolean =>
      mayFail.some((route) => matchesRoute(route, route.split(' ')[0] ?? '', url)),

    calls: (route: string) => tell('calls', route),
    /** What the app has sent again by itself. Presses are told by `performance`. */
    sentTwice: (presses: number[]) => tell('sentTwice', presses),
    moveClock: (milliseconds: number) => tell('moveClock', milliseconds),

    /** From now on, answers go without all that the server may leave out. */
    answerLeanly: () => tell('answerLeanly'),

    /** The last one-time code that was sent to a mainland mobile number. */
    async codeFor(phone: string): Promise<string> {
      const number = `+86${phone.replace(/\D/g, '').slice(-11)}`;
      const code = await tell('codeFor', number);
      if (!code) throw new Error(`No code was sent to ${number}`);
      return code;
    },

    /** A new session of a person, as "name=value" of its cookie. */
    async sessionCookie(username: string): Promise<string> {
      const [cookie = ''] = await tell('signInAs', username);
      return cookie.split(';')[0] ?? '';
    },
  };
}
