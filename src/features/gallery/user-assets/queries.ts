import { useQueryClient } from '@tanstack/react-query';

import { usePages } from '@/data/paging';
import { pageOf } from '@/data/schema-parts';

import { useAuthenticatedGalleryQueryEnabled } from '../api';
import { galleryPages } from '../gallery-pages';
import { galleryKeys } from '../keys';
import { userAssetSchema } from './schema';

const assetPageSchema = pageOf(userAssetSchema);

/** The pictures that the viewer uploaded or generated, the last used first. */
export function useUserAssets(limit = 30, enabled = true) {
  return usePages({
    ...galleryPages({
      queryKey: galleryKeys.userAssets(limit),
      path: () => '/user-assets',
      params: () => ({ limit: String(limit) }),
      page: assetPageSchema,
      enabled: useAuthenticatedGalleryQueryEnabled(enabled),
    }),
    // A generation may have ended while no screen followed it.
    refetchOnMount: 'always',
  });
}

/** For after a generation: fails when the library could not be read again. */
export function useRefreshGeneratedUserAssets() {
  const queryClient = useQueryClient();
  return () =>
    queryClient.invalidateQueries(
      { queryKey: galleryKeys.userAssetsAll() },
      { throwOnError: true },
    );
}
