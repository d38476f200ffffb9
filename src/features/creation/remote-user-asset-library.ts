import { pageLoader, useFetchUntilVisible } from '@/data/paging';
import { recoverSession, useSession, useWorkOwnerId } from '@/data/session';
import type { UserAsset } from '@/features/gallery/user-assets/schema';
import { useTouchUserAsset, useUploadUserAsset } from '@/features/gallery/user-assets/mutations';
import { useUserAssets } from '@/features/gallery/user-assets/queries';
import { readApiFailure } from '@/lib/api-errors';
import { isImageMimeType } from '@/lib/image-media-type';
import { getLogger } from '@/lib/logger';

import type {
  UserAssetLibraryAdapter,
  UserAssetLibraryController,
  UserAssetLibraryItem,
  UserAssetLibrarySaver,
} from './user-asset-library';

const PAGE = 30;

const logger = getLogger('UI');

function toItem(asset: UserAsset): UserAssetLibraryItem {
  const { id, assetId, name, url, createdAt } = asset;
  return {
    id,
    name: name ?? '',
    thumbnailUri: url,
    createdAt: createdAt ?? '',
    source: {
      uri: url,
      width: asset.width ?? undefined,
      height: asset.height ?? undefined,
      contentType: asset.contentType ?? undefined,
      userAsset: { id, assetId, url },
    },
  };
}

function useRemoteUserAssetSaver(): UserAssetLibrarySaver {
  const { mutateAsync, isPending } = useUploadUserAsset();
  return {
    isSaving: isPending,
    save: async ({ workFileUri, name, width, height, contentType }) => {
      const { asset } = await mutateAsync({ fileUri: workFileUri, name });
      const { id, assetId, url } = asset;
      return {
        // The local file is there already; the server's copy would have to be loaded.
        uri: workFileUri,
        width: asset.width ?? width,
        height: asset.height ?? height,
        contentType: asset.contentType || contentType,
        userAsset: { id, assetId, url },
      };
    },
  };
}

function useRemoteUserAssetLibrary(): UserAssetLibraryController {
  const assets = useUserAssets(PAGE);
  const { data, isError, isFetchNextPageError, isFetchingNextPage, hasNextPage, refetch } = assets;
  const { mutateAsync: touch } = useTouchUserAsset();
  const items = (data?.pages ?? [])
    .flatMap((page) => page.items)
    .filter(({ contentType }) => isImageMimeType(contentType))
    .map(toItem);
  // A page may hold nothing but videos, which are left out here.
  const isSearching = useFetchUntilVisible(items.length, assets);
  const loadNextPage = pageLoader(assets);

  const { data: session, isPending: isSessionPending } = useSession();
  const isGuest = useWorkOwnerId() === null;
  const firstStatus = () => {
    if (items.length > 0) return 'ready';
    // No request runs that could end. Guests have no library, unlike people whose session has ended.
    if (!session && !isSessionPending) return isGuest ? 'empty' : 'error';
    if (isError) return 'error';
    return !data || isSearching ? 'loading' : 'empty';
  };
  const moreStatus = () => {
    if (isFetchingNextPage) return 'loading';
    return isFetchNextPageError ? 'error' : 'idle';
  };
  return {
    ...useRemoteUserAssetSaver(),
    items,
    status: firstStatus(),
    moreStatus: moreStatus(),
    hasMore: hasNextPage,
    select: ({ id, source }) => {
      // The sheet is gone before the answer comes, and its own handlers with it.
      touch(id).catch((error: unknown) => {
        const errorCode = readApiFailure(error).code ?? 'TOUCH_FAILED';
        logger.warn('Touch selected user asset failed', { assetId: id, errorCode });
      });
      return source;
    },
    reload: async () => {
      await (session ? refetch() : recoverSession());
    },
    loadMore: async () => {
      await loadNextPage();
    },
  };
}

/** The library on the server, which the user has on every phone. */
export const remoteUserAssetLibraryAdapter: UserAssetLibraryAdapter = {
  useController: useRemoteUserAssetLibrary,
  useSaver: useRemoteUserAssetSaver,
};
