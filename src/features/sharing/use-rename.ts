import { useRef, useState } from 'react';

import { showToast } from '@/components/ui/toast';
import { apiErrorMessage } from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';

type Rename = {
  id: string;
  /** The title that counts for an id that was not here before. */
  title: string;
  /** Must send the renames of one id one after the other. */
  send: (input: { id: string; title: string }) => Promise<unknown>;
  /** Said when the server gives no reason. */
  failureText: string;
};

/**
 * The title of something as its owner sees it: a new one shows at once. When the server refuses it,
 * the last one that it accepted comes back, unless a newer one is on its way.
 */
export function useRename({ id, title, send, failureText }: Rename) {
  const [shown, setShown] = useState({ id, title });
  if (shown.id !== id) setShown({ id, title });
  const known = useRef({ id, accepted: title, waiting: 0 });

  const rename = async (wanted: string): Promise<void> => {
    if (known.current.id !== id) known.current = { id, accepted: title, waiting: 0 };
    // A later answer belongs to this one, whatever is shown by then.
    const subject = known.current;
    subject.waiting += 1;
    setShown({ id, title: wanted });
    try {
      await sendAgainIfLost(() => send({ id, title: wanted }));
      subject.accepted = wanted;
    } catch (error) {
      showToast({ text: apiErrorMessage(error, failureText), preset: 'error' });
    }
    subject.waiting -= 1;
    if (subject.waiting > 0) return;
    setShown((now) => (now.id === id ? { id, title: subject.accepted } : now));
  };

  return { title: shown.id === id ? shown.title : title, rename };
}

/** To give something the same title twice does no harm, and settles which one it has. */
async function sendAgainIfLost(send: () => Promise<unknown>): Promise<void> {
  try {
    await send();
  } catch (error) {
    if (!mayHaveActed(error)) throw error;
    await send();
  }
}
