import { useEffect, useState } from 'react';

import { checkUsernameAvailable } from './mutations';

const PAUSE_MS = 300;

type Answer = { username: string; available: boolean };

/**
 * Whether the server would give a username away, asked once the user stops typing. Null has nothing
 * to ask about. Of a question that fails, nothing is known.
 */
export function useUsernameAvailability(username: string | null) {
  const [answer, setAnswer] = useState<Answer | null>(null);
  const [checked, setChecked] = useState<string | null>(null);
  useEffect(() => {
    if (username === null) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      setChecked(username);
      const result = await checkUsernameAvailable(username).catch(() => null);
      // A newer check goes on.
      setChecked((latest) => (latest === username ? null : latest));
      if (isCurrent) setAnswer(result && { username, available: result.available });
    }, PAUSE_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [username]);
  const known = username !== null && answer?.username === username ? answer : null;
  return {
    isChecking: username !== null && checked !== null,
    isAvailable: known?.available === true,
    isTaken: known?.available === false,
    /** For a name that went to somebody else since. */
    markTaken: (taken: string) => setAnswer({ username: taken, available: false }),
  };
}
