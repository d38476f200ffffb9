import { CancelledError, type QueryKey, useQuery } from '@tanstack/react-query';

import { isUnauthorizedError, NoAnswerError, readApiFailure } from '@/lib/api-errors';
import { mayHaveActed, stableSerialize } from '@/lib/idempotent-request';
import { pause } from '@/lib/pause';
import { queryClient } from '@/lib/query-client';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { answerWithin, settleWithin } from '@/lib/time-limit';

import { LONGEST_STALL_MS, openTimeOf, openTry, type Try } from './earlier-tries';
import { trackViewer } from './session';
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

const JUST_READ_MS = 60_000;
const LONGEST_WAIT_MS = 1000;
/** With 20 s for the call and 5 s for what is read afterwards, a first press fails within 30 s. */
const LONGEST_LOOK_MS = 4000;
/** What was never sent fails sooner: phones try two addresses of a host for 5 s each. */
const LONGEST_CONNECT_MS = 11_000;
/** A proxy that has nobody to ask says so sooner than one that gives up on a server at work. */
const LONGEST_REFUSAL_MS = 5000;
/** How long a server may go on with money after a failure that came within these times. */
const LONGEST_REST_MS = 10_000;
const LOOK_AGAIN_MS = 1000;
const TEN_MINUTES_MS = 600_000;
const AT_WORK = 'The server may still be at work on it';

const ownId = (answer: unknown) => {
  const { id } = Object(answer) as { id?: string };
  return id ? [id] : [];
};

/** States in which the last new thing is missing, and when they were read: an equal one can be newer. */
const outdated = new WeakMap<object, number>();

function outdate<State extends object>(
  { queryKey }: Place<State>,
  isShown: (state: State) => boolean,
): void {
  // What is still on its way may have been read before the new thing was there. Unless this is silent,
  // those who wait for it get what was there before.
  void queryClient.cancelQueries({ queryKey, exact: true }, { silent: true });
  const { data, dataUpdatedAt = 0 } = queryClient.getQueryState<State>(queryKey) ?? {};
  if (data && !isShown(data)) outdated.set(data, dataUpdatedAt);
}

/** What has been read of the place, unless something was made there since. */
function known<State extends object>({ queryKey }: Place<State>): State | undefined {
  const { data, dataUpdatedAt } = queryClient.getQueryState<State>(queryKey) ?? {};
  return data && outdated.get(data) !== dataUpdatedAt ? data : undefined;
}

/**
 * For what would be there twice if it were sent twice, and has no key by which the server would
 * notice: it is never sent again by itself. When its answer is lost, it is looked for. If that fails
 * too, or the app ends meanwhile, it is looked for before the same is sent the next time.
 */
export const makeOnce = <State extends object, Thing extends { id: string }, Answer, Found = Thing>(
  creation: Creation<State, Thing, Answer, Found>,
): Promise<Answer | Found> =>
  inTurn(`make ${stableSerialize(creation.subject)}`, () => make(creation));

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
  const isSameViewer = trackViewer();
  const { earlier, openTime, hasTwin, ...thisTry } = openTry(creation, maxAgeMs);
  /** The ids of all of its subject that this try has not made. */
  let others: string[] | undefined;
  const idsIn = (state: State) => alike(state).map(({ id }) => id);
  const learnOthers = (state: State) => {
    if (isSameViewer()) others ??= idsIn(state);
  };
  const look = async (known: string[], isEarlier = false) => {
    const state = await place.queryFn();
    if (!isSameViewer()) throw new Error('The account has changed');
    if (isEarlier) others = idsIn(state);
    const made = alike(state).filter(({ id }) => !known.includes(id));
    return answerWith(made, state, isEarlier);
  };
  /** Once, or until the server must have ended what it was at when the connection broke. */
  const findEarlier = async (earlier: Try): Promise<Found | undefined> => {
    // What is read can be as old as the question.
    const rest = openTimeOf(earlier);
    const found = await look(earlier.others, true);
    if (found || rest <= 0 || rest > LONGEST_REST_MS) return found;
    await pause(LOOK_AGAIN_MS);
    return findEarlier(earlier);
  };
  const endWith = (made: Answer | Found) => {
    const ids = idsOf(made);
    thisTry.end(ids);
    // What an earlier try has made can have been read since.
    const isShown = (state: State) => alike(state).some(({ id }) => id === ids.at(-1));
    // The place of somebody else is not to blame.
    if (isSameViewer()) outdate(place, isShown);
    return made;
  };
  const failUnsent = (error: unknown): never => {
    if (!isMoney || isUnauthorizedError(error)) throw error;
    throw Object.assign(new Error('Its place cannot be read'), { code: 'NOTHING_SENT' });
  };

  const found =
    earlier &&
    (await findEarlier(earlier).catch((error) => {
      // Whoever hears once more that it failed still wants the same, so its time begins anew.
      thisTry.keep(earlier.others, openTimeOf(earlier));
      return failUnsent(error);
    }));
  if (found) return endWith(found);
  if (isMoney && openTime > LONGEST_REST_MS) throw new NoAnswerError(AT_WORK);

  // What another try of the subject may have made can be missing in what was read before.
  const usable = () => (hasTwin ? undefined : known(place));
  // Nobody waits for what a screen or a form has just read, nor long for anything else.
  const read = () =>
    queryClient.fetchQuery({
      ...place,
      // With 0, a list from before the clock was set back would not be read again.
      staleTime: usable() ? JUST_READ_MS : -Infinity,
      retry: false,
    });
  const reading = earlier
    ? Promise.resolve()
    : read()
        // Something else was made there meanwhile.
        .catch((error) => (error instanceof CancelledError ? read() : Promise.reject(error)))
        .then(learnOthers);
  await settleWithin(LONGEST_WAIT_MS, reading);
  // What comes later may hold the new thing already, so what was read long ago tells more.
  const older = usable();
  if (older) learnOthers(older);
  if (isMoney && !others) await answerWithin(LONGEST_LOOK_MS, reading).catch(failUnsent);
  if (!isSameViewer()) throw new Error('The account has changed');

  const failUnmade = (error: unknown): never => {
    // It says nothing about the try before, which the server may still be at work on.
    if (earlier && others) thisTry.keep(others);
    else thisTry.forget();
    throw error;
  };

  const sentAt = steadyNow();
  if (others) thisTry.keep(others, isMoney ? LONGEST_STALL_MS : 0);
  try {
    return endWith(await send());
  } catch (error) {
    if (!mayHaveActed(error)) return failUnmade(error);
    if (!others) await settleWithin(LONGEST_LOOK_MS, reading);
    if (!others) throw error;
    const { status } = readApiFailure(error);
    const isStalled =
      isMoney && !isWithin(sentAt, status ? LONGEST_REFUSAL_MS : LONGEST_CONNECT_MS);
    // After a silence, what was noted before the call still holds.
    if (!isStalled) thisTry.keep(others, isMoney ? LONGEST_REST_MS : 0);
    const failure = isStalled ? new NoAnswerError(AT_WORK, { cause: error }) : error;
    const made = await answerWithin(LONGEST_LOOK_MS, look(others)).catch(() => {
      throw failure;
    });
    if (made) return endWith(made);
    // Any other status may come from a proxy that has given up while the server is still at work.
    if (status === 500) return failUnmade(error);
    throw failure;
  }
}

/**
 * Those that are newer than all that were there. When one of these is deleted, an older one moves up to
 * the end of the page.
 */
export function newerOf<Thing>(made: Thing[], page: Thing[]): Thing[] {
  const end = page.findLastIndex((one) => !made.includes(one));
  return end < 0 ? made : made.filter((one) => page.indexOf(one) < end);
}

/** For a form: reads the place while the form is being filled in, so that sending it need not wait. */
export function useReadBefore<State>(place: Place<State>, enabled = true): void {
  const isEnabled = useIsSignedIn(enabled);
  useQuery({ ...place, enabled: isEnabled, notifyOnChangeProps: [] });
}

/**
 * For an upload: reads the place meanwhile. Not before a first file has arrived: if the session has
 * ended, that is what asks for sign-in, while a refused read would take the user away from their work.
 */
export const readBefore = <State>(place: Place<State>) => void queryClient.prefetchQuery(place);
