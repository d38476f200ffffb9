import { onlineManager } from '@tanstack/react-query';
import { router } from 'expo-router';

import { showError } from '@/components/ui/toast';
import { CREATOR_GROWTH_QUERY_ROOT, queryScopes } from '@/data/query-scopes';
import { refreshSession, trackViewer } from '@/data/session';
import { refreshQueries } from '@/data/write';
import { freeMockupMemory } from '@/features/mockup-renderer/free-memory';
import { beginCreationRun } from '@/features/quick-design/creation-run';
import type { GenerationStatus } from '@/features/quick-design/design-document';
import { useDesignStore } from '@/features/quick-design/design-store';
import { ApiError, apiErrorMessage, isUnauthorizedError, readApiFailure } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { topScreen } from '@/navigation/top-screen';

import {
  createProduct,
  type CreatedProduct,
  type CreationOrder,
  UserFacingGenerationError,
} from './create-product';

/** Long enough to see that it worked. */
const SHOWCASE_AFTER_MS = 1500;

const logger = getLogger('NETWORK');

/**
 * Makes a product of the open design, and shows it. There is one run at a time; how far it is stands
 * in the design, as long as that is still open.
 */
export async function startCreation(
  order: Omit<CreationOrder, 'checkViewer' | 'onStatus'>,
): Promise<void> {
  const { _designNumber: designNumber } = useDesignStore.getState();
  const endRun = beginCreationRun({ userId: order.userId, designNumber });
  if (!endRun) return;
  const isSameViewer = trackViewer();
  const isOpen = () => useDesignStore.getState()._designNumber === designNumber;
  const onStatus = (status: GenerationStatus) => {
    if (isOpen()) useDesignStore.getState().setGenerationStatus(status);
  };
  const checkViewer = () => {
    if (!isSameViewer()) throw new Error('Somebody else is signed in');
  };
  try {
    const product = await createProduct({ ...order, checkViewer, onStatus });
    if (isOpen()) {
      useDesignStore.getState().setGeneratedProduct(product.productId, product.signature);
    }
    onStatus('done');
    if (isSameViewer()) {
      void refreshQueries([
        queryScopes.creatorProducts,
        queryScopes.productManage,
        CREATOR_GROWTH_QUERY_ROOT,
      ]);
    }
    setTimeout(() => {
      if (isSameViewer()) showProduct(product);
    }, SHOWCASE_AFTER_MS);
  } catch (error) {
    logger.error('Product generation failed', error);
    const message = failureMessage(error);
    if (isOpen()) useDesignStore.getState().setError(message);
    onStatus('error');
    // A notice or a link may have led elsewhere since.
    const isInSight = isOpen() && topScreen()?.name === 'quick-design/index';
    if (isSameViewer() && !isInSight) showError(message);
    // So that the app notices the ended session, or each further try would fail in the same way.
    if (isUnauthorizedError(error)) void refreshSession();
  } finally {
    await freeMockupMemory();
    endRun();
  }
}

/**
 * With the plain router: guarded navigation ignores a call that comes soon after another one, and the
 * user would be stuck on a step without a back button.
 */
function showProduct({ productId: id, color, surfaces, sellingPoint }: CreatedProduct): void {
  router.push({
    pathname: '/product/mockup/[id]',
    params: { id, color, surfaces: surfaces.join(','), ...(sellingPoint && { sellingPoint }) },
  });
}

export function failureMessage(error: unknown): string {
  const failed = i18n._('oJwXGV' /* Couldn't create the product. Try again. */, {
    reason: onlineManager.isOnline() ? 'unknown' : 'offline',
  });
  if (error instanceof UserFacingGenerationError) return error.message;
  switch (readApiFailure(error).code) {
    case 'CATEGORY_NOT_OPEN_FOR_POD':
      return i18n._(
        'DmGhZH' /* Print-on-demand isn't open for this category yet — please pick another */,
      );
    case 'INVALID_PRINT_COMBO':
      return i18n._('krWOLY' /* This product isn't printed on these sides. Choose others. */);
    case 'MISSING_SURFACE_IMAGE':
      return i18n._('Xnndkr' /* One side has no image. Check the design. */);
    case 'EXTRA_SURFACE_IMAGE':
      return i18n._('6Te577' /* Print-side data is invalid. Try again. */);
    case 'NO_COST_RULE':
      return i18n._(
        'BAY10q' /* Pricing for this print method isn't configured yet. Try again later. */,
      );
  }
  return error instanceof ApiError ? apiErrorMessage(error, failed) : failed;
}
