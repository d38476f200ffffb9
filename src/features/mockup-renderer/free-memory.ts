import { getLogger } from '@/lib/logger';

import { disposeAssetCache } from './asset-cache';
import { disposeMockupTextureCaches } from './compositor';

const logger = getLogger('UI');

/** Frees the photographs and prints that are kept for the next picture: hundreds of megabytes. */
export async function freeMockupMemory(): Promise<void> {
  try {
    disposeAssetCache();
    await disposeMockupTextureCaches();
  } catch (error) {
    logger.warn('Pictures of the product stay in memory', error);
  }
}
