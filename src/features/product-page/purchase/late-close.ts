import { useEffect, useRef } from 'react';

/**
 * For a sheet that closes once an answer has come. Called when the request goes out, it gives the
 * function that closes the sheet then, unless the user has done so and looks at something else.
 */
export function useLateClose(visible: boolean, onClose: () => void): () => () => void {
  const opening = useRef<object | null>(null);
  useEffect(() => {
    opening.current = visible ? {} : null;
  }, [visible]);
  return () => {
    const mine = opening.current;
    return () => {
      if (mine && opening.current === mine) onClose();
    };
  };
}
