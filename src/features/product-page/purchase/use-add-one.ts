import { showError } from '@/components/ui/toast';
import { useAddToCart } from '@/features/cart/mutations';
import type { ProductSku } from '@/features/product/data/schema';
import { apiErrorMessage } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { useOneRun } from '@/lib/one-run';

import { emitCartAdded } from '../cart-added';
import { useLateClose } from './late-close';

type Addition = {
  /** None if it may not be bought now. */
  sku: ProductSku | null;
  visible: boolean;
  onClose: () => void;
};

/** Puts one piece into the cart and closes the sheet, which stays after a failure. */
export function useAddOne({ sku, visible, onClose }: Addition) {
  const { mutateAsync, isPending } = useAddToCart();
  const lateClose = useLateClose(visible, onClose);
  const add = useOneRun(async () => {
    if (!sku) return;
    const close = lateClose();
    try {
      await mutateAsync({ skuId: sku.id, quantity: 1 });
    } catch (error) {
      showAddFailure(error);
      return;
    }
    emitCartAdded();
    close();
  });
  return { add, isPending };
}

export function showAddFailure(error: unknown): void {
  const text = apiErrorMessage(error, i18n._('BdgTmO' /* Failed to add to cart */));
  showError(text);
}
