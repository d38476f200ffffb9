import { getViewerId } from '@/data/session';

/** Where a picture is in a user's library, and whose that is: designs outlive a change of account. */
export type LibraryPlace = { sourceAssetId?: string | null; sourceAssetOwnerId?: string };

/** The place of a picture that the user of this moment has in the library. */
export const libraryPlace = (sourceAssetId: string | undefined) =>
  sourceAssetId ? { sourceAssetId, sourceAssetOwnerId: getViewerId() ?? undefined } : {};

/** The picture in the library of this user, to whom the server shows nobody else's. */
export const assetIdFor = (
  viewerId: string | null | undefined,
  { sourceAssetId, sourceAssetOwnerId = viewerId ?? undefined }: LibraryPlace,
): string | undefined =>
  sourceAssetId && sourceAssetOwnerId === viewerId ? sourceAssetId : undefined;
