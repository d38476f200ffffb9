const listeners = new Set<() => void>();

/** Whatever puts something into the cart calls it, and the badges of the cart answer. */
export function emitCartAdded(): void {
  for (const listener of listeners) listener();
}

/** Gives back the function that ends it. */
export function onCartAdded(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}
