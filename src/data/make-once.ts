import { type QueryKey, useQuery } from '@tanstack/react-query';

import { readApiFailure } from '@/lib/api-errors';
import { fnvHash } from '@/lib/fnv-hash';
import { mayHaveActed, stableSerialize } from '@/lib/idempotent-request';
import { queryClient } from '@/lib/query-client';
import { cacheStorage, getCached, setCache } from '@/lib/storage';
import { resultWithin, settleWithin } from '@/lib/time-limit';

import { getViewerId, trackViewer } from './session';
import { useIsSignedIn } from './signed-in';
import { inTurn } from './write';

/** Where new things show once they exist. Screens that read it under the same key save us a call. */
type Place<State> = { queryKey: QueryKey; queryFn: () => Promise<State> };

type Creation<State, Thing, Answer, Found> = {
  /** Such as "comment on 7". Of each subject, only the last one can be in doubt. */
  subject: string;
  /** The same content once more, soon after a failure, is meant as the same thing. */
  content: unknown;
  /** How soon. */
  maxAgeMs?: number;
  send: () => Promise<Answer>;
  place: Place<State>;
  /** All that have this content there, old and new. */
  alike: (state: State) => Thing[];
  /**
   * Makes an answer of those that are new, unless they are too few. Without this, the first one is the
   * answer. `isEarlier` if they come from a try of which the user has heard that it failed.
   */
  answerWith?: (made: Thing[], state: State, isEarlier: boolean) => Found | undefined;
};

/** A try that may have worked, and the ids of all that was alike before it. */
type Attempt = { content: number; before: string[] };

const JUST_READ_MS = 60_000;
const LONGEST_WAIT_MS = 1000;
const LONGEST_LOOK_MS = 5000;
const TEN_MINUTES_MS = 600_000;

/** States that were read before the last new thing was made there, and when. */
const outdated = new WeakMap<object, number>();

/** What screens show of the place. An equal one that was read later is the same object. */
const shownIn = <State>({ queryKey }: Place<State>) => {
  const { data, dataUpdatedAt = 0 } = queryClient.getQueryState<State>(queryKey) ?? {};
  return { data, readAt: dataUpdatedAt };
};

/**
 * For what would be there twice if it were sent twice, and has no key by which the server would
 * notice: it is never sent again by itself. When its answer is lost, it is looked for. If that fails
 * too, or the app ends meanwhile, it is looked for before the same is sent the next time.
 */
export const makeOnce = <State extends object, Thing extends { id: string }, Answer, Found = Thing>(
  creation: Creation<State, Thing, Answer, Found>,
): Promise<Answer | Found> => inTurn(`make ${creation.subject}`, () => make(creation));

async function make<State extends object, Thing extends { id: string }, Answer, Found>({
  subject,
  maxAgeMs = TEN_MINUTES_MS,
  send,
  place,
  alike,
  answerWith = ([first]) => first as Found | undefined,
  ...creation
}: Creation<State, Thing, Answer, Found>): Promise<Answer | Found> {
  const name = `made-once.${getViewerId()}.${subject}`;
  const content = fnvHash(stableSerialize(creation.content));
  const isSameViewer = trackViewer();
  const idsIn = (state: State) => alike(state).map(({ id }) => id);
  const look = async (before: string[], isEarlier: boolean) => {
    const state = await place.queryFn();
    if (!isSameViewer()) throw new Error('The account has changed');
    const made = alike(state).filter(({ id }) => !before.includes(id));
    return { found: answerWith(made, state, isEarlier), ids: idsIn(state) };
  };

  const earlier = getCached<Attempt>(name);
  const isRepeat = earlier?.content === content;
  let before: string[] | undefined;
  const forget = () => cacheStorage.remove(name);
  const endWith = <Made>(made: Made) => {
    forget();
    const { data, readAt } = shownIn(place);
    if (data) outdated.set(data, readAt);
    return made;
  };
  const keep = () => {
    try {
      if (before && isSameViewer()) {
        setCache(name, { content, before } satisfies Attempt, maxAgeMs);
      }
    } catch {
      // On a full phone nothing can be kept, which is no reason to send nothing.
    }
  };

  if (isRepeat) {
    const { found, ids } = await look(earlier.before, true);
    if (found) return endWith(found);
    before = ids;
  }
  // Nobody waits for what a screen or a form has just read, nor long for anything else.
  const reading = before
    ? Promise.resolve()
    : queryClient.fetchQuery({ ...place, staleTime: JUST_READ_MS, retry: false }).then(
        (state) => void (before ??= idsIn(state)),
        () => {},
      );
  await settleWithin(LONGEST_WAIT_MS, reading);
  if (!isSameViewer()) throw new Error('The account has changed');
  // What comes later may hold the new thing already, so what was read long ago tells more.
  const { data: older, readAt } = shownIn(place);
  if (older && outdated.get(older) !== readAt) before ??= idsIn(older);
  keep();
  try {
    return endWith(await send());
  } catch (error) {
    if (!mayHaveActed(error)) {
      // The refusal says nothing about the try before, which the server may still be at work on.
      if (!isRepeat) forget();
      throw error;
    }
    if (!before) await settleWithin(LONGEST_LOOK_MS, reading);
    if (!before) throw error;
    keep();
    const now = await resultWithin(LONGEST_LOOK_MS, look(before, false)).catch(() => undefined);
    if (!now || now === 'late') throw error;
    if (now.found) return endWith(now.found);
    // Any other status may come from a proxy that has given up while the server is still at work.
    if (readApiFailure(error).status === 500 && !isRepeat) forget();
    throw error;
  }
}

/** For a form: reads the place while the form is being filled in, so that sending it need not wait. */
export function useReadBefore<State>(place: Place<State>, enabled = true): void {
  const isEnabled = useIsSignedIn(enabled);
  useQuery({ ...place, enabled: isEnabled, notifyOnChangeProps: [] });
}
