import { fnvHash } from '@/lib/fnv-hash';
import { stableSerialize } from '@/lib/idempotent-request';
import { cacheStorage, dropKept, getCached, setCache } from '@/lib/storage';

import { getViewerId } from './session';

/** A try that may have worked. */
type Try = {
  subject: number;
  content: number;
  /** The ids of all of its subject that it has not made. */
  others: string[];
  expiry: number;
  /** Since when the server has left it without an answer. */
  openSince?: number;
};

/** A server that stalls gets round to it by then, or never. */
const LONGEST_STALL_MS = 120_000;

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
    /** Whether the server may still be at work on the earlier one. */
    isOpen: Math.abs(Date.now() - (earlier?.openSince ?? 0)) < LONGEST_STALL_MS,
    /** Whether another try of the subject may have worked as well. */
    hasTwin: tries.some((one) => one.subject === subject),
    keep(others: string[], isOpen: boolean) {
      const now = Date.now();
      const openSince = isOpen ? now : undefined;
      writeTries(name, [
        ...rest(),
        { subject, content, others, expiry: now + maxAgeMs, openSince },
      ]);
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
