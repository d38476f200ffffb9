import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { MiddlewareHandler } from 'hono';

import { type Call, type Env } from './answers';
import { Refusal, usualCode } from './refusal';
import { matchesRoute } from './route-pattern';
import { wordingFor } from './wording';

/** What the next calls of a route meet in place of, or on top of, their usual answer. */
export type Switch = {
  /** How many calls it is for; one if absent. */
  times?: number;
  /** Wait this long first. */
  delay?: number;
  /** Wait until the test releases the switch. */
  hold?: boolean;
  /** Refuse with this status and do nothing. With 200, only the `success: false` in it says so. */
  status?: number;
  /** Act all the same, and then refuse. */
  acts?: boolean;
  code?: string;
  message?: string;
  headers?: Record<string, string>;
  /** Act, then send half of the answer and cut the connection. */
  loseAnswer?: boolean;
  /** Refuse the next call of this route too, by which the app would look what has become of it. */
  hidesIn?: string;
};

type Armed = Switch & {
  route: string;
  left: number;
  released: Promise<void>;
  release: () => void;
};

export function createSwitches() {
  const armed: Armed[] = [];
  const hidden = new Set<string>();

  const middleware: MiddlewareHandler<Env> = async (call, next) => {
    const look = [...hidden].find((route) => matchesRoute(route, call.req.method, call.req.url));
    if (look && hidden.delete(look)) return failure(call, 503, {});
    const found = armed.find(
      ({ route, left }) => left > 0 && matchesRoute(route, call.req.method, call.req.url),
    );
    if (!found) return next();
    found.left -= 1;
    if (found.delay) await new Promise((resolve) => setTimeout(resolve, found.delay));
    if (found.hold) await found.released;
    if (found.status && !found.acts) return failure(call, found.status, found);
    await next();
    if (found.status) {
      call.res = undefined;
      call.res = failure(call, found.status, found);
    }
    if (found.hidesIn) hidden.add(found.hidesIn);
    if (found.loseAnswer) await sendHalf(call);
  };

  return {
    middleware,
    arm(route: string, setting: Switch): number {
      let release!: () => void;
      const released = new Promise<void>((resolve) => (release = resolve));
      armed.push({ ...setting, route, left: setting.times ?? 1, released, release });
      return armed.length - 1;
    },
    release: (id: number) => armed[id]?.release(),
    /** The next calls get their usual answers, also those that were held. */
    disarm: () => {
      hidden.clear();
      for (const each of armed) {
        each.left = 0;
        each.release();
      }
    },
  };
}

function failure(call: Call, status: number, { code, message, headers }: Switch): Response {
  const known = new Refusal(code ?? usualCode(status), { status, message });
  const refusal = new Refusal(known.code, { status, message: wordingFor(call)(known.message) });
  // Sign-in answers have no envelope.
  const response = call.req.path.startsWith('/api/auth/')
    ? Response.json({ code, message: refusal.message }, { status })
    : refusal.toResponse();
  for (const [name, value] of Object.entries(headers ?? {})) response.headers.set(name, value);
  return response;
}

/**
 * With its full length announced, the caller knows that something is missing. Cut off without any
 * answer, browsers and phones would send the call a second time by themselves.
 */
async function sendHalf(call: Call): Promise<void> {
  const { outgoing } = call.env;
  const body = Buffer.from(await call.res.arrayBuffer());
  const headers = { ...Object.fromEntries(call.res.headers), 'content-length': body.length };
  outgoing.writeHead(call.res.status, headers);
  outgoing.write(body.subarray(0, Math.floor(body.length / 2)), () => outgoing.destroy());
  // Set over an earlier answer, it would be mixed with it and sent after all.
  call.res = undefined;
  call.res = RESPONSE_ALREADY_SENT;
}
