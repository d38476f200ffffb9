import { Hono } from 'hono';
import { z } from 'zod';

import { ok, readBody, type Env } from './answers';
import { moveClock, resetClock } from './clock';
import type { NewPerson } from './people';
import { Refusal } from './refusal';
import type { LoggedCall } from './request-log';
import { matchesRoute } from './route-pattern';
import { findSentTwice } from './sent-twice';
import type { StandIn } from './stand-in';
import type { Switch } from './switches';

export type Commands = ReturnType<typeof createCommands>;

/** What a test can tell the stand-in. Arguments and results travel as JSON. */
function createCommands(current: () => StandIn, startAfresh: () => void) {
  return {
    reset() {
      current().switches.disarm();
      // Before `startAfresh`, so that whatever it dates by `Date.now()` carries the real time and
      // not the moved one.
      resetClock();
      startAfresh();
    },

    seed({ people = [], ...states }: { people?: NewPerson[] } & Record<string, unknown>) {
      // People go in before the states, which may then refer to them. `add` is handed over bare,
      // so it must work without `this`.
      people.forEach(current().people.add);
      for (const [name, state] of Object.entries(states)) {
        const seed = current().seeds[name];
        // States listed before an unknown name have been seeded by now and stay so.
        if (!seed) throw new Error(`The stand-in has no feature "${name}" that takes a state`);
        seed(state as never);
      }
    },

    arm: (route: string, setting: Switch) => current().switches.arm(route, setting),
    release: (id: number) => current().switches.release(id),
    moveClock,
    answerLeanly() {
      current().answers.areLean = true;
    },

    calls: (route: string): LoggedCall[] =>
      current().log.calls.filter(({ method, path }) => matchesRoute(route, method, path)),

    sentTwice: (presses: number[]) => findSentTwice(current().log.calls, presses),

    codeFor: (phoneNumber: string) => current().auth.codes.get(phoneNumber) ?? null,
    signInAs(username: string) {
      const person = current().people.byUsername(username);
      if (!person) throw new Error(`Nobody in backend/core/first-people.ts is "${username}"`);
      return current().auth.signInAs(person);
    },
  };
}

/** Mounted only in development, and answers only this machine. */
export function createControls(current: () => StandIn, startAfresh: () => void): Hono<Env> {
  const commands: Record<string, (...parts: never[]) => unknown> = createCommands(
    current,
    startAfresh,
  );
  const controls = new Hono<Env>();

  // A test has to learn what was wrong with its request.
  controls.onError((error, call) =>
    error instanceof Refusal ? error.toResponse() : call.text(error.message, 400),
  );
  controls.post('/:command', async (call) => {
    const { remoteAddress = '' } = call.env.incoming.socket;
    // Passes loopback in IPv6, in IPv4 and in IPv4 mapped into IPv6. A socket without an address
    // gives '' and is refused just like an unknown command.
    if (!/^(::1|(::ffff:)?127\.[\d.]+)$/.test(remoteAddress)) throw new Refusal('NOT_FOUND');
    const command = commands[call.req.param('command')];
    if (!command) throw new Refusal('NOT_FOUND');
    // Even a command without arguments needs `[]`, as an empty body is no JSON. `[60000]` sent to
    // `moveClock` adds a minute.
    const parts = await readBody(call, z.array(z.unknown()));
    return ok(await command(...(parts as never[])));
  });
  return controls;
}
