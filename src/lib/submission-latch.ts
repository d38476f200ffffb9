import { useInsertionEffect, useRef, useState } from 'react';

type Phase = 'idle' | 'submitting' | 'retained';
type Latch = { identity: string; phase: Phase };

const open = (identity: string): Latch => ({ identity, phase: 'idle' });

/**
 * Lets a screen send one thing at a time. `begin` before sending refuses a second tap, also one that
 * comes before the screen has changed. After a success `retain` keeps it closed while the screen
 * leaves, and after a failure `release` opens it again. What is about another identity, such as the
 * late end of an earlier task, changes nothing.
 */
export function useSubmissionLatch(identity: string) {
  const latch = useRef(open(identity));
  const [shown, setShown] = useState(() => open(identity));
  if (shown.identity !== identity) setShown(open(identity));
  // Ahead of all other effects, which may already want to begin.
  useInsertionEffect(() => {
    if (latch.current.identity !== identity) latch.current = open(identity);
  }, [identity]);

  const turn = (phase: Phase) => {
    latch.current = { identity, phase };
    setShown(latch.current);
  };
  const isLocked = () => latch.current.identity === identity && latch.current.phase !== 'idle';
  const phase = shown.identity === identity ? shown.phase : 'idle';
  return {
    begin: () => {
      if (latch.current.identity !== identity || isLocked()) return false;
      turn('submitting');
      return true;
    },
    retain: () => {
      if (isLocked()) turn('retained');
    },
    release: () => {
      if (isLocked()) turn('idle');
    },
    isLocked,
    phase,
    busy: phase !== 'idle',
  };
}
