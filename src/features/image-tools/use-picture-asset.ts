import { getViewerId, trackViewer } from '@/data/session';
import { ensureImageUploadFile } from '@/features/creation/image-files';
import { compressImageUri } from '@/features/creation/pick-image';
import { useUserAssetSaver } from '@/features/creation/user-asset-library';
import { i18n } from '@/lib/i18n/i18n';

import type { FindTarget } from './picture-target';

/** Those that run, by user and image: two tools that need the same one share its upload. */
const uploads = new Map<string, Promise<string | undefined>>();

/**
 * Templates take pictures of the user's library, not files. Gives the place of an image there, which
 * is uploaded first if need be.
 */
export function usePictureAsset(findTarget: FindTarget) {
  const { save } = useUserAssetSaver();

  async function upload(imageUri: string, assetName?: string): Promise<string | undefined> {
    const workFileUri = await compressImageUri(await ensureImageUploadFile(imageUri));
    const name = assetName ?? i18n._('JnY92U' /* Product image */);
    return (await save({ workFileUri, name })).userAsset?.assetId;
  }

  return async (id: string, originUri: string, imageUri: string): Promise<string> => {
    const asking = findTarget(id, originUri);
    const known = asking?.assetIdOf(imageUri);
    if (known) return known;
    const isSameViewer = trackViewer();
    const key = `${getViewerId()} ${imageUri}`;
    const running = uploads.get(key) ?? upload(imageUri, asking?.assetName);
    uploads.set(key, running);
    const remember = (assetId: string | undefined): string => {
      const target = isSameViewer() ? findTarget(id, originUri) : null;
      if (!target || !assetId) throw new Error('PRODUCT_ARTWORK_SOURCE_CHANGED');
      target.rememberAsset(imageUri, assetId);
      return assetId;
    };
    return running.then(remember).finally(() => {
      if (uploads.get(key) === running) uploads.delete(key);
    });
  };
}
