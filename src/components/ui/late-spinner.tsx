import { useEffect, useState } from 'react';

import { Spinner } from './spinner';

const PATIENCE_MS = 300;

/** For a wait that is mostly so short that a spinner would only flash. */
export function LateSpinner() {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return isShown && <Spinner />;
}
