import { type QueryKey, useQuery } from '@tanstack/react-query';

import { isUnauthorizedError, readApiFailure } from '@/lib/api-errors';
import { fnvHash } from '@/lib/fnv-hash';
import { mayHaveActed, stableSerialize } from '@/lib/idempotent-request';
import { queryClient } from '@/lib/query-client';
import { cacheStorage, getCached, setCache } from '@/lib/storage';
import { answerWithin, resultWithin, settleWithin } from '@/lib/time-limit';

import { getViewerId, trackViewer } from './session';
import { useIsSignedIn } from './signed-in';
import { inTurn } from './write';

/** Where new things show once they exist. Screens that read it under the same key save us a call. */
type Place<State> = { queryKey: QueryKey; queryFn: () => Promise<State> };

type Creation<State, Thing, Answer, Found> = {
  /** All by which it can be told from others in its place, such as `['comment', 7, 'Yes']`. */
  subject: unknown;
  /** What else it is made of. The same once more, soon after a failure, is meant as the same thing. */
  content?: unknown;
  /** How soon. */
  maxAgeMs?: number;
  send: () => Promise<Answer>;
  place: Place<State>;
  /**
   * For money: nothing is sent that could not be looked for afterwards. While its place cannot be read,
   * it fails with the code "NOTHING_SENT".
   */
  isMoney?: boolean;
  /** All of this subject there, old and new. */
  alike: (state: State) => Thing[];
  /**
   * Makes an answer of those that are new, unless they are too few. Without this, the oldest is the
   * answer, which lists show last: another try may have made the newer ones. `isEarlier` if they come
   * from a try of which the user has heard that it failed.
   */
  answerWith?: (made: Thing[], state: State, isEarlier: boolean) => Found | undefined;
  /** What the answer is about, by the ids in its place. Without this, the `id` that it may have. */
  idsOf?: (answer: Answer | Found) => string[];
};

/** A try that may have worked, and the ids of all of its subject that it has not made. */
type Attempt = { subject: number; content: number; others: string[]; expiry: number };

const JUST_READ_MS = 60_000;
const LONGEST_WAIT_MS = 1000;
const LONGEST_LOOK_MS = 5000;
const TEN_MINUTES_MS = 600_000;

const ownId = (answer: unknown) => {
  const { id } = Object(answer) as { id?: string };
  return id ? [id] : [];
};

/** States in which the last new thing is missing, and when they were read: an equal one can be newer. */
const outdated = new WeakMap<object, number>();

function outdate({ queryKey }: Place<object>): void {
  // What is still on its way may have been read before the new thing was there.
  void queryClient.cancelQueries({ queryKey, exact: true });
  const { data, dataUpdatedAt = 0 } = queryClient.getQueryState<object>(queryKey) ?? {};
  if (data) outdated.set(data, dataUpdatedAt);
}

/** What has been read of the place, unless something was made there since. */
function known<State extends object>({ queryKey }: Place<State>): State | undefined {
  const { data, dataUpdatedAt } = queryClient.getQueryState<State>(queryKey) ?? {};
  return data && outdated.get(data) !== dataUpdatedAt ? data : undefined;
}

const hashOf = (value: unknown) => fnvHash(stableSerialize(value));

/** Attempts for which the phone has no room, by the same names. */
const unkept = new Map<string, Attempt[]>();

/** All attempts of a user share one entry, so that each change clears away those that have expired. */
const readAttempts = (name: string) =>
  (unkept.get(name) ?? getCached<Attempt[]>(name) ?? []).filter(
    ({ expiry }) => expiry > Date.now(),
  );

function writeAttempts(name: string, attempts: Attempt[]): void {
  unkept.delete(name);
  if (attempts.length === 0) cacheStorage.remove(name);
  else if (!setCache(name, attempts)) unkept.set(name, attempts);
}

/**
 * For what would be there twice if it were sent twice, and has no key by which the server would
 * notice: it is never sent again by itself. When its answer is lost, it is looked for. If that fails
 * too, or the app ends meanwhile, it is looked for before the same is sent the next time.
 */
export const makeOnce = <State extends object, Thing extends { id: string }, Answer, Found = Thing>(
  creation: Creation<State, Thing, Answer, Found>,
): Promise<Answer | Found> => inTurn(`make ${hashOf(creation.subject)}`, () => make(creation));

async function make<State extends object, Thing extends { id: string }, Answer, Found>({
  maxAgeMs = TEN_MINUTES_MS,
  send,
  place,
  isMoney = false,
  alike,
  answerWith = (made) => made.at(-1) as Found | undefined,
  idsOf = ownId,
  ...creation
}: Creation<State, Thing, Answer, Found>): Promise<Answer | Found> {
  const name = `made-once.${getViewerId()}`;
  const subject = hashOf(creation.subject);
  const content = hashOf(creation.content);
  const isSameViewer = trackViewer();
  const idsIn = (state: State) => alike(state).map(({ id }) => id);
  const look = async (others: string[], isEarlier: boolean) => {
    const state = await place.queryFn();
    if (!isSameViewer()) throw new Error('The account has changed');
    const made = alike(state).filter(({ id }) => !others.includes(id));
    return { found: answerWith(made, state, isEarlier), ids: idsIn(state) };
  };
  const failUnsent = (error: unknown): never => {
    if (!isMoney || isUnauthorizedError(error)) throw error;
    throw Object.assign(new Error('Its place cannot be read'), { code: 'NOTHING_SENT' });
  };

  const isThis = (attempt: Attempt) => attempt.subject === subject && attempt.content === content;
  const attempts = readAttempts(name);
  const earlier = attempts.find(isThis);
  let others: string[] | undefined;
  const rest = () => readAttempts(name).filter((attempt) => !isThis(attempt));
  const forget = () => writeAttempts(name, rest());
  const keep = () => {
    if (!others || !isSameViewer()) return;
    writeAttempts(name, [...rest(), { subject, content, others, expiry: Date.now() + maxAgeMs }]);
  };
  const endWith = (made: Answer | Found) => {
    const ids = idsOf(made);
    // No other try of the subject has made this. Where nothing tells them apart, they are given up.
    const open = rest().flatMap((attempt) => {
      if (attempt.subject !== subject) return attempt;
      return ids.length > 0 ? { ...attempt, others: [...attempt.others, ...ids] } : [];
    });
    writeAttempts(name, open);
    // The place of somebody else is not to blame.
    if (isSameViewer()) outdate(place);
    return made;
  };

  if (earlier) {
    const { found, ids } = await look(earlier.others, true).catch(failUnsent);
    if (found) return endWith(found);
    others = ids;
  }
  // What another try of the subject may have made can be missing in what was read before.
  const hasTwin = attempts.some((attempt) => attempt.subject === subject);
  const usable = () => (hasTwin ? undefined : known(place));
  // Nobody waits for what a screen or a form has just read, nor long for anything else.
  const staleTime = usable() ? JUST_READ_MS : 0;
  const reading = others
    ? Promise.resolve()
    : queryClient
        .fetchQuery({ ...place, staleTime, retry: false })
        .then((state) => void (others ??= idsIn(state)));
  await settleWithin(LONGEST_WAIT_MS, reading);
  // What comes later may hold the new thing already, so what was read long ago tells more.
  const older = usable();
  if (older) others ??= idsIn(older);
  if (isMoney && !others) await answerWithin(LONGEST_LOOK_MS, reading).catch(failUnsent);
  if (!isSameViewer()) throw new Error('The account has changed');
  keep();
  try {
    return endWith(await send());
  } catch (error) {
    if (!mayHaveActed(error)) {
      // The refusal says nothing about the try before, which the server may still be at work on.
      if (!earlier) forget();
      throw error;
    }
    if (!others) await settleWithin(LONGEST_LOOK_MS, reading);
    if (!others) throw error;
    keep();
    const now = await resultWithin(LONGEST_LOOK_MS, look(others, false)).catch(() => undefined);
    if (!now || now === 'late') throw error;
    if (now.found) return endWith(now.found);
    // Any other status may come from a proxy that has given up while the server is still at work.
    if (readApiFailure(error).status === 500 && !earlier) forget();
    throw error;
  }
}

/** For a form: reads the place while the form is being filled in, so that sending it need not wait. */
export function useReadBefore<State>(place: Place<State>, enabled = true): void {
  const isEnabled = useIsSignedIn(enabled);
  useQuery({ ...place, enabled: isEnabled, notifyOnChangeProps: [] });
}
