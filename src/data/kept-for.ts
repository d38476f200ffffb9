import { getViewerId, useViewerId } from './session';

/** The field by which a record on this phone says whose it is. A guest's has none. */
export type KeptFor = { ownerUserId?: string };

export const keptForViewer = (): KeptFor => ({ ownerUserId: getViewerId() ?? undefined });

/**
 * The record, or null while it is somebody else's: it waits for its owner, hidden from others who
 * use this phone. What a guest has left is open to everybody.
 */
export function useKeptForViewer<Kept extends KeptFor>(record: Kept | null): Kept | null {
  const viewerId = useViewerId();
  const ownerUserId = record?.ownerUserId;
  // While nobody can tell who it is, as after an offline start, it is the last one still.
  const isVisible = !ownerUserId || viewerId === undefined || ownerUserId === viewerId;
  return isVisible ? record : null;
}
