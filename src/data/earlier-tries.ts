import { fnvHash } from '@/lib/fnv-hash';
import { stableSerialize } from '@/lib/idempotent-request';
import { cacheStorage, dropKept, getCached, setCache } from '@/lib/storage';

import { getViewerId } from './session';

/** A try that may have worked, and the ids of all of its subject that it has not made. */
type Try = { subject: number; content: number; others: string[]; expiry: number; sentAt: number };

/** Until then, a server that stalls may get round to it. */
const LONGEST_STALL_MS = 140_000;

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
  const tries = readTries(name);
  const earlier = tries.find(isThis);
  return {
    earlier,
    /** Who changes the amount after a silence seldom wants both. */
    isOpen: tries.some(({ sentAt }) => Math.abs(Date.now() - sentAt) < LONGEST_STALL_MS),
    /** Whether another try of the subject may have worked as well. */
    hasTwin: tries.some((one) => one.subject === subject),
    /** `sentAt` if it is about money, and may still be under way. */
    keep(others: string[], sentAt = 0) {
      const expiry = Date.now() + maxAgeMs;
      writeTries(name, [...rest(), { subject, content, others, expiry, sentAt }]);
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
