import { useEffect, useRef } from 'react';

/** Tells work that ends later whether its component is still there. */
export function useIsMounted(): () => boolean {
  const isMounted = useRef(false);
  // No layout effect, which would also end while other screens freeze this one.
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () => isMounted.current;
}
