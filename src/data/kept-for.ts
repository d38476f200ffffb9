import { getViewerId, useViewerId } from './session';

/** The fields by which a record on this phone says whose it is; none for a guest's. */
export type KeptFor = { ownerId?: string };

export const keptForViewer = (): KeptFor => ({ ownerId: getViewerId() ?? undefined });

/**
 * Whether the viewer may see a record on this phone. What belongs to one person stays for their next
 * visit, hidden from others who sign in here. What a guest has made is open to everybody.
 */
export function isKeptFor(viewerId: string | null | undefined, { ownerId }: KeptFor): boolean {
  // While nobody can tell who it is, as after an offline start, it is the last one still.
  return ownerId === undefined || viewerId === undefined || ownerId === viewerId;
}

/** The record, or null while it is somebody else's. */
export function useKeptForViewer<Record extends KeptFor>(record: Record | null): Record | null {
  const viewerId = useViewerId();
  return record && isKeptFor(viewerId, record) ? record : null;
}
