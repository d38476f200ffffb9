import { useInsertionEffect, useRef } from 'react';

/**
 * Reads the value as it was last rendered: for what ends later, and for functions that stay the same
 * while their component renders again.
 */
export function useNewest<Value>(value: Value): () => Value {
  const newest = useRef(value);
  // Ahead of all other effects, which may already ask.
  useInsertionEffect(() => {
    newest.current = value;
  });
  return () => newest.current;
}
