import { fnvHash } from '@/lib/fnv-hash';
import { stableSerialize } from '@/lib/idempotent-request';
import { steadyNow } from '@/lib/steady-clock';
import { cacheStorage, dropKept, getCached, setCache } from '@/lib/storage';

import { getViewerId } from './session';

/** A try that may have worked, and the ids of all of its subject that it has not made. */
export type Try = {
  subject: number;
  content: number;
  others: string[];
  expiry: number;
  /** Until then by the steady clock, a server may still be at work on it. */
  openUntil: number;
};

/** So long, a server that stalls may get round to it. */
export const LONGEST_STALL_MS = 150_000;

/** How long a server may still be at work on it. */
export const openTimeOf = ({ openUntil }: Try): number => openUntil - steadyNow();

const hashOf = (value: unknown) => fnvHash(stableSerialize(value));

/** All tries of a user share one entry, so that each change clears away those that have expired. */
const readTries = (name: string) =>
  (getCached<Try[]>(name) ?? []).filter(({ expiry }) => expiry > Date.now());

function writeTries(name: string, tries: Try[]): void {
  if (tries.length > 0) setCache(name, tries);
  else dropKept(name, cacheStorage);
}

/** What this user's phone keeps of the tries to make one thing, also when the app ends meanwhile. */
export function openTry(wish: { subject: unknown; content?: unknown }, maxAgeMs: number) {
  const name = `made-once.${getViewerId()}`;
  const subject = hashOf(wish.subject);
  const content = hashOf(wish.content);
  const isThis = (one: Try) => one.subject === subject && one.content === content;
  const rest = () => readTries(name).filter((one) => !isThis(one));
  // After a restart, the steady clock can be behind by hours, and nobody is to wait so long. This is
  // written, or the wait would begin anew with each press.
  const latest = steadyNow() + LONGEST_STALL_MS;
  const tries = readTries(name).map((one) => ({
    ...one,
    openUntil: Math.min(one.openUntil, latest),
  }));
  writeTries(name, tries);
  const earlier = tries.find(isThis);
  return {
    earlier,
    /** How long a server may be at work on any of the user's tries. */
    openTime: Math.max(0, ...tries.map(openTimeOf)),
    /** Whether another try of the subject may have worked as well. */
    hasTwin: tries.some((one) => one.subject === subject),
    /** `openTime` if it is about money, and a server may still be at work on it. */
    keep(others: string[], openTime = 0) {
      const expiry = Date.now() + maxAgeMs;
      const openUntil = steadyNow() + openTime;
      writeTries(name, [...rest(), { subject, content, others, expiry, openUntil }]);
    },
    forget: () => writeTries(name, rest()),
    /** No other try of the subject has made this. Where nothing tells them apart, they are given up. */
    end: (ids: string[]) =>
      writeTries(
        name,
        rest().flatMap((one) => {
          if (one.subject !== subject) return one;
          return ids.length > 0 ? { ...one, others: [...one.others, ...ids] } : [];
        }),
      ),
  };
}

/** For what a user changes by hand: nobody can tell afterwards what a try has made. */
export const forgetTries = (subject: unknown): void => openTry({ subject }, 0).end([]);
