import { useState } from 'react';

import { showError } from '@/components/ui/toast';
import { apiErrorMessage } from '@/lib/api-errors';

type NewTitle = { id: string; title: string };

type Rename = {
  id: string;
  /** The title that counts for an id that was not here before. */
  title: string;
  /** Must send the renames of one id one after the other. */
  write: {
    mutateAsync: (input: NewTitle) => Promise<unknown>;
    /** Of the newest rename, like `isError`. */
    variables: NewTitle | undefined;
    isError: boolean;
  };
  /** Said when the server gives no reason. */
  failureText: string;
};

/**
 * The title of something as its owner sees it: a new one shows at once. When the server refuses the
 * newest, the last one that it accepted comes back.
 */
export function useRename({ id, title, write, failureText }: Rename) {
  const [accepted, setAccepted] = useState({ id, title });
  if (accepted.id !== id) setAccepted({ id, title });

  const rename = async (wanted: string): Promise<void> => {
    try {
      await write.mutateAsync({ id, title: wanted });
      setAccepted((now) => (now.id === id ? { id, title: wanted } : now));
    } catch (error) {
      showError(apiErrorMessage(error, failureText));
    }
  };

  const newest = write.isError ? undefined : write.variables;
  return { title: newest?.id === id ? newest.title : accepted.title, rename };
}
