import {
  type QueryClient,
  type QueryKey,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query';

import { readApiFailure } from '@/lib/api-errors';
import { shouldRetainAfterError } from '@/lib/idempotent-request';

import { refreshQueries } from './cache-edits';
import { trackViewer } from './session';

type Write<Input, Answer> = {
  send: (input: Input) => Promise<Answer>;
  /** What becomes outdated, by the beginnings of its keys. */
  outdates?: (input: Input) => QueryKey[];
  /** Puts what the answer says into the cache at once. */
  apply?: (queryClient: QueryClient, answer: Answer, input: Input) => void;
  /** The caller hears of the failure after this. */
  recover?: (queryClient: QueryClient, error: unknown) => Promise<void>;
};

/** The server may have acted all the same; only where it was too busy, it surely has not. */
const mayHaveHappened = (error: unknown) =>
  readApiFailure(error).status !== 429 && shouldRetainAfterError(error);

/**
 * A write that shows once the server has taken it; then the lists that it touches are read again.
 * After a lost answer it may have happened all the same, so they are read again then too.
 */
export function useGalleryWrite<Input = void, Answer = unknown>({
  send,
  outdates,
  apply,
  recover,
}: Write<Input, Answer>) {
  const queryClient = useQueryClient();
  const refresh = (input: Input) => void refreshQueries(queryClient, outdates?.(input) ?? []);
  return useMutation({
    mutationFn: send,
    onMutate: () => ({ isSameViewer: trackViewer() }),
    onSuccess: (answer, input, { isSameViewer }) => {
      if (!isSameViewer()) return;
      apply?.(queryClient, answer, input);
      refresh(input);
    },
    onError: async (error, input, context) => {
      await recover?.(queryClient, error);
      if (context?.isSameViewer() && mayHaveHappened(error)) refresh(input);
    },
  });
}
