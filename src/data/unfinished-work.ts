/**
 * Unfinished work, such as a design that nobody has saved, belongs to whoever began it. It waits for
 * them while their session is lost, and is gone once they sign out or somebody else signs in. What a
 * guest has begun goes to the person who signs in.
 */
let ownerId: string | null = null;

const holders = new Set<() => void>();

/** Null for the work of a guest. */
export const getWorkOwnerId = () => ownerId;

/** Names how a store lets go of the work that it holds. It still belongs to its owner meanwhile. */
export function emptyWithOwner(empty: () => void): void {
  holders.add(empty);
}

export function handOverWork(nextOwnerId: string | null): void {
  if (nextOwnerId === ownerId) return;
  if (ownerId !== null) for (const empty of holders) empty();
  ownerId = nextOwnerId;
}
