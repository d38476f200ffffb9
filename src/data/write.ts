import {
  type InvalidateQueryFilters,
  type QueryKey,
  useMutation,
  type UseMutationOptions,
  type UseMutationResult,
} from '@tanstack/react-query';

import {
  isMissingError,
  isUnauthorizedError,
  NoAnswerError,
  readApiFailure,
} from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';
import type { Logger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';
import { answerWithin, settleWithin } from '@/lib/time-limit';

import { type Change, createEdits } from './edits';
import { getViewerId, recoverSession, refreshSession, trackAccount, trackViewer } from './session';

const openEdit = createEdits(queryClient);

/** What is to be read again: all whose keys begin so, or what a filter of the query library names. */
export type Outdated = QueryKey | InvalidateQueryFilters;

type Write<Input, Answer> = {
  send: (input: Input) => Promise<Answer>;
  /** What the write does to cached data. It shows at once, and goes if the server refuses. */
  preview?: (input: Input) => Change[];
  /** What the answer says of cached data, beyond the preview. */
  apply?: (answer: Answer, input: Input) => Change[];
  outdates?: (input: Input) => Outdated[];
  /** True for a control that stays busy until all of that has been read, or 5 seconds are over. */
  waitsForReads?: boolean;
  /**
   * Names what is changed, such as "address 7": its changes are sent one after the other. Where each
   * answer brings a whole list, name the list, or an older answer may come last.
   */
  subject?: (input: Input) => string;
  /**
   * What may reach the server twice without harm, because it only asks, sets a value, takes something
   * away, stores a file for a later call, or carries a key that the server knows. When the connection
   * breaks before the answer, it is sent once more: nobody is to hear that something failed which the
   * server has done. False is for whatever makes something new: where it matters, `makeOnce` looks for
   * it instead.
   */
  repeatable: 'change' | 'removal' | false;
  /**
   * Asks what has become of it when the answer was lost. Without this, or if it takes too long, all
   * that the preview changed is read again.
   */
  lookUp?: (input: Input) => Promise<Change[]>;
  /**
   * False where nobody has pressed for it, or where the screen itself says that the session has
   * ended. Otherwise sign-in opens then, and errors of the callers do not show above it. "And goes
   * on" is for what would have to be given again, such as a photo: it is sent once its user is back.
   */
  opensSignIn?: false | 'and goes on';
  /** Runs before the caller hears of the failure, unless it is that the session has ended. */
  onError?: (error: unknown, input: Input) => unknown;
  /** What the log says when it fails, such as "Create order failed". */
  failureLog?: string;
  /** What the log adds to that: ids, and nothing personal. */
  logDetails?: (input: Input) => object;
  /** Such as `getLogger('PAYMENT').warn`. Without it, an error in the log of all queries. */
  logTo?: Logger['error'];
} & Pick<UseMutationOptions, 'mutationKey' | 'networkMode'>;

/**
 * Without callbacks, which the library drops when the screen has gone: a promise ends all the same,
 * and who changes something hears how it went.
 */
type WriteResult<Input, Answer> = Omit<
  UseMutationResult<Answer, Error, Input>,
  'mutate' | 'mutateAsync'
> & {
  mutate: (input: Input) => void;
  mutateAsync: (input: Input) => Promise<Answer>;
};

/**
 * A change on the server, as a mutation that keeps the cache in step. When it fails, it takes back
 * its own preview and nothing else.
 */
export function useWrite<Input = void, Answer = unknown>(
  write: Write<Input, Answer>,
): WriteResult<Input, Answer> {
  return useMutation({
    mutationKey: write.mutationKey,
    networkMode: write.networkMode ?? 'always',
    meta: { failureLog: write.failureLog, logDetails: write.logDetails, logTo: write.logTo },
    onMutate: (input: Input, call) => {
      const preview = write.preview?.(input) ?? [];
      const isSameViewer = trackViewer();
      const edit = openEdit(preview, isSameViewer);
      const isSameAccount = trackAccount();
      const run: Run<Input, Answer> = { write, preview, isSameAccount, isSameViewer, edit };
      runs.set(call, run);
      return run;
    },
    mutationFn: (input, call) => {
      const run = runs.get(call) as Run<Input, Answer>;
      const { subject } = run.write;
      return subject ? inTurn(subject(input), () => send(run, input)) : send(run, input);
    },
    onSuccess: async (answer, input, run) => {
      run.edit.accept(run.write.apply?.(answer, input));
      await readAgain(run, run.write.outdates?.(input));
    },
    onError: async (error, input, run) => {
      if (!run) return;
      run.edit.refuse(run.truth);
      if (isUnauthorizedError(error)) {
        const { opensSignIn = true } = run.write;
        if (opensSignIn === true && run.isSameAccount()) void recoverSession();
        else void refreshSession();
        // Until somebody signs in, nothing can be read either.
        return;
      }
      await run.write.onError?.(error, input);
      const isOpen = mayHaveActed(error);
      // What was refused was offered on a screen, so that screen is out of date.
      const outdated = isOpen || run.preview.length > 0 ? run.write.outdates?.(input) : undefined;
      const previewed = isOpen && !run.truth ? run.preview.map(({ prefix }) => prefix) : [];
      await readAgain(run, [...(outdated ?? []), ...previewed]);
    },
  });
}

type Run<Input, Answer> = {
  write: Write<Input, Answer>;
  preview: Change[];
  isSameAccount: () => boolean;
  isSameViewer: () => boolean;
  edit: ReturnType<typeof openEdit>;
  truth?: Change[];
};

/**
 * By the object that the steps of one mutation share. A list can give its cell, and with it the
 * hook, to another item while a write is under way, and the write stays that of the first one.
 */
const runs = new WeakMap<object, unknown>();

async function send<Input, Answer>(run: Run<Input, Answer>, input: Input): Promise<Answer> {
  const { send: call, repeatable, opensSignIn } = run.write;
  const attempt = () =>
    repeatable ? sendUntilAnswered(() => call(input), repeatable) : call(input);
  try {
    return await (opensSignIn === 'and goes on' ? sendSignedIn(attempt) : attempt());
  } catch (error) {
    if (mayHaveActed(error)) {
      const truth = run.write.lookUp?.(input);
      run.truth = truth && (await answerWithin(LONGEST_READ_MS, truth).catch(() => undefined));
    }
    throw error;
  }
}

/** Sends once more what may reach the server twice, when the connection breaks before the answer. */
export async function sendUntilAnswered<Answer>(
  call: () => Promise<Answer>,
  kind: 'change' | 'removal' = 'change',
): Promise<Answer> {
  const isSameViewer = trackViewer();
  try {
    return await call();
  } catch (error) {
    // Whoever has waited for an answer until the time was up does not wait once more.
    const isCutOff =
      mayHaveActed(error) &&
      readApiFailure(error).status === null &&
      !(error instanceof NoAnswerError);
    if (!isCutOff || !isSameViewer()) throw error;
    return call().catch((failure) => {
      // Nobody reads the answer to a removal.
      if (kind === 'removal' && isMissingError(failure)) return undefined as Answer;
      throw error;
    });
  }
}

/**
 * When the server refuses a call because the session has ended, sign-in opens. The call is sent once
 * more if the same person signs in there; otherwise it fails.
 */
export async function sendSignedIn<Answer>(call: () => Promise<Answer>): Promise<Answer> {
  const isSameViewer = trackViewer();
  const isSameAccount = trackAccount();
  try {
    return await call();
  } catch (error) {
    if (!isUnauthorizedError(error)) throw error;
    // Another call can have led them there before.
    const isBack = isSameAccount() ? await recoverSession() : isSameViewer();
    if (!isBack) throw error;
    return call();
  }
}

async function readAgain(
  { isSameViewer, write }: { isSameViewer: () => boolean; write: { waitsForReads?: boolean } },
  outdated: Outdated[] = [],
): Promise<void> {
  if (!isSameViewer()) return;
  const reads = refreshQueries(outdated);
  if (write.waitsForReads) await reads;
}

const LONGEST_READ_MS = 5000;

/** Reads again what is on screen of it, and the rest once it is needed. Waits, but not for ever. */
export function refreshQueries(outdated: Outdated[]): Promise<void> {
  const reads = outdated.map((one) =>
    queryClient.invalidateQueries('queryKey' in one ? one : { queryKey: one as QueryKey }),
  );
  return settleWithin(LONGEST_READ_MS, Promise.all(reads));
}

const turns = new Map<string, Promise<unknown>>();

/**
 * Makes the calls of one name one after the other, whether they succeed or fail. Accounts do not
 * wait for each other, and what had to wait while the account changed is not sent for the new one.
 */
export function inTurn<Result>(name: string, call: () => Promise<Result>): Promise<Result> {
  const isSameViewer = trackViewer();
  const queue = `${getViewerId()} ${name}`;
  const turn = (turns.get(queue) ?? Promise.resolve()).then(() => {
    if (!isSameViewer()) throw new Error('The account has changed');
    return call();
  });
  const end = turn
    .catch(() => {})
    .then(() => {
      if (turns.get(queue) === end) turns.delete(queue);
    });
  turns.set(queue, end);
  return turn;
}
