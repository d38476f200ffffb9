import { useState } from 'react';

import { showError, showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useAddToCart, useBatchAddToCart } from '@/features/cart/mutations';
import { i18n } from '@/lib/i18n/i18n';
import { useOneRun, useOneRunEach } from '@/lib/one-run';
import { useTimer } from '@/lib/use-timer';
import { returnPath } from '@/navigation/return-path';

import { isShareItemValid, type ShareItem } from './queries';

const MARK_MS = 800;

const lineOf = ({ skuId, quantity }: ShareItem) => ({ skuId, quantity });

function tellAdded(added: number, skipped: number): void {
  const text = skipped
    ? i18n._('G3FiAo' /* Added {added} items to cart, … */, { added, skipped })
    : i18n._('2ufbym' /* Added {added} items to cart */, { added });
  showToast({ text, preset: added > 0 ? 'success' : 'error' });
}

const tellFailure = () =>
  showError(i18n._('gv3DA1' /* Couldn't add it to your cart. Please try again. */));

/** Puts what was shared into the visitor's own cart. A guest signs in first and comes back. */
export function useAddShared(collectionId: string, items: ShareItem[]) {
  const gate = useAuthActionGate(returnPath('/share/cart', collectionId));
  const { mutateAsync: addToCart } = useAddToCart();
  const { mutateAsync: addLines, isPending: isAddingAll } = useBatchAddToCart();
  /** The SKU whose row is busy, and the one that was added a moment ago. */
  const [addingSku, setAddingSku] = useState<string | null>(null);
  const [addedSku, setAddedSku] = useState<string | null>(null);
  const [hasAddedAll, setHasAddedAll] = useState(false);
  const timer = useTimer();

  const addOne = useOneRunEach(async (skuId, item: ShareItem) => {
    setAddingSku(skuId);
    try {
      await addToCart(lineOf(item));
      showToast({ text: i18n._('53MXe6' /* Added to cart */), preset: 'success' });
      setAddedSku(skuId);
      timer.start(() => setAddedSku(null), MARK_MS);
    } catch {
      tellFailure();
    }
    // By now, another row may be the busy one.
    setAddingSku((busy) => (busy === skuId ? null : busy));
  });

  const addAll = useOneRun(async (valid: ShareItem[]) => {
    try {
      const { added, skipped } = await addLines(valid.map(lineOf));
      tellAdded(added, skipped.length);
      if (added > 0) setHasAddedAll(true);
    } catch {
      tellFailure();
    }
  });

  const valid = items.filter(isShareItemValid);
  return {
    gate,
    validCount: valid.length,
    addingSku,
    addedSku,
    isAddingAll,
    hasAddedAll,
    add: (item: ShareItem) => gate.run(() => void addOne(item.skuId, item)),
    addAll: () => gate.run(() => void addAll(valid)),
  };
}
