import { showToast } from '@/components/ui/toast';
import { useBatchAddToCart } from '@/features/cart/mutations';
import { toCheckoutItem } from '@/features/checkout/checkout-item';
import type { PurchaseMode } from '@/features/product/data/availability';
import { useDiscountRules } from '@/features/product/data/queries';
import type { Product } from '@/features/product/data/schema';
import { i18n } from '@/lib/i18n/i18n';
import { useOneRun } from '@/lib/one-run';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { emitCartAdded } from '../../cart-added';
import { useLateClose } from '../late-close';
import { showAddFailure } from '../use-add-one';
import {
  countPieces,
  enabledTiers,
  getBulkLines,
  priceBulkLines,
  type Quantities,
} from './bulk-selection';
import { useWholesalePrice } from './wholesale-price';

export type BulkPurchaseOptions = {
  visible: boolean;
  onClose: () => void;
  product: Product;
  purchaseMode: PurchaseMode;
  /** They belong to the page, and so outlive the sheet. */
  quantities: Quantities;
  onQuantitiesChange: (next: Quantities | ((previous: Quantities) => Quantities)) => void;
};

export type BulkPurchase = ReturnType<typeof useBulkPurchase>;

/** A selection over all variants of a product: what it costs, and where it can go. */
export function useBulkPurchase({
  visible,
  product,
  purchaseMode,
  quantities,
  onQuantitiesChange,
  onClose,
  closeThen,
}: BulkPurchaseOptions & { closeThen: (action: () => void) => void }) {
  const navigation = useGuardedNavigation();
  const isWholesale = purchaseMode === 'creator-wholesale';
  const category = product.skus[0]?.skuType;
  const { data: rules } = useDiscountRules(category, visible && purchaseMode === 'retail');
  const { mutateAsync: addAll, isPending: isAdding } = useBatchAddToCart();

  const lines = getBulkLines(product.skus, quantities);
  const selected = lines.filter(({ quantity }) => quantity > 0);
  const pieces = countPieces(selected);
  const tiers = enabledTiers(rules);
  const minimum = product.creatorWholesaleMinQuantity;
  const wholesale = useWholesalePrice({ isWholesale, minimum, selected });
  const isDisabled =
    purchaseMode === 'blocked' ||
    pieces === 0 ||
    (isWholesale && wholesale.state !== 'confirmed') ||
    isAdding;

  const lateClose = useLateClose(visible, onClose);
  const addToCart = useOneRun(async () => {
    if (isDisabled) return;
    const close = lateClose();
    let answer;
    try {
      answer = await addAll(selected.map(({ skuId, quantity }) => ({ skuId, quantity })));
    } catch (error) {
      showAddFailure(error);
      return;
    }
    const { added } = answer;
    const skipped = answer.skipped.length;
    if (skipped > 0) {
      const text = i18n._('G3FiAo' /* Added {added} items to cart, … */, { added, skipped });
      showToast({ text, preset: added > 0 ? 'success' : 'error' });
    }
    if (skipped > 0 && added === 0) return;
    emitCartAdded();
    close();
  });

  const checkOut = () => {
    if (isDisabled) return;
    const items = product.skus.flatMap((sku) => {
      const line = selected.find(({ skuId }) => skuId === sku.id);
      return line ? [toCheckoutItem(product, sku, line.quantity)] : [];
    });
    const params = { items: JSON.stringify(items) };
    closeThen(() => navigation.push({ pathname: '/checkout', params }));
  };

  return {
    isWholesale,
    wholesale,
    minimum,
    lines,
    selected,
    pieces,
    tiers,
    retail: priceBulkLines(selected, tiers),
    setQuantity: (skuId: string, quantity: number) =>
      onQuantitiesChange((previous) => ({ ...previous, [skuId]: quantity })),
    clear: () => onQuantitiesChange({}),
    isDisabled,
    isAdding,
    addToCart,
    checkOut,
  };
}
