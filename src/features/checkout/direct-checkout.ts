import { useLingui } from '@lingui/react';
import { useNavigation } from 'expo-router/react-navigation';
import { useRef, useState } from 'react';

import { showError } from '@/components/ui/toast';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import { recoverSession } from '@/data/session';
import { refreshQueries } from '@/data/write';
import { productKeys } from '@/features/product/data/queries';
import { isUnauthorizedError } from '@/lib/api-errors';
import { formatAmount } from '@/lib/money';
import { queryClient } from '@/lib/query-client';

import type { CreatedOrder } from './api';
import { fetchNewPrice, type OrderCallbacks, useOrderAttempts } from './order-attempts';
import { checkoutPreview } from './queries';
import {
  blockingWarning,
  buildCheckoutPreviewInput,
  type CheckoutItem,
  getCheckoutSubmissionInput,
  isDearer,
  priceOfPieces,
} from './schema';

type Purchase = {
  items: Pick<CheckoutItem, 'skuId' | 'quantity'>[];
  addressId: string;
  /** What all of them cost by what the screen says. */
  shownPrice: number;
};

const SOURCE = 'direct';

/** Orders at once, from a screen that knows the goods and the address. */
export function useDirectCheckout({ onCreated, ...callbacks }: OrderCallbacks) {
  const { _ } = useLingui();
  const screen = useNavigation();
  const [isStarting, setIsStarting] = useState(false);
  const active = useRef<Purchase | null>(null);
  const end = () => {
    active.current = null;
    setIsStarting(false);
  };
  const { run, askToOrder, isSubmitting } = useOrderAttempts({
    ...callbacks,
    source: SOURCE,
    onCreated: (order: CreatedOrder) => {
      // Before `onCreated`, which may begin another purchase.
      end();
      onCreated(order);
    },
  });
  const isCurrent = () => screen.isFocused();

  const buy = async ({ items, addressId, shownPrice }: Purchase): Promise<void> => {
    const couponSelection = { kind: 'auto' } as const;
    const input = buildCheckoutPreviewInput({ items, addressId, couponSelection });
    const explain = (text: string | null | undefined) => {
      const fallback = _('SdQ8XE' /* The price couldn't be loaded. Please try again. */);
      if (isCurrent()) showError(text || fallback);
    };
    let resolvedPreview;
    try {
      resolvedPreview = await queryClient.fetchQuery(checkoutPreview(input));
      // The screen may know a newer price than the one of a moment ago.
      if (isDearer(resolvedPreview.preview, shownPrice)) {
        resolvedPreview = await fetchNewPrice(input);
      }
    } catch (error) {
      if (isUnauthorizedError(error) && isCurrent()) return void recoverSession();
      return explain(getCommerceRecoveryAction(error).message);
    }
    const { preview } = resolvedPreview;
    const body = getCheckoutSubmissionInput({
      currentPreviewInput: input,
      resolvedPreview,
      isPreviewFetching: false,
      source: SOURCE,
    });
    const warning = blockingWarning(preview);
    if (warning || !body) {
      // The product's page would go on offering what cannot be bought.
      void refreshQueries([productKeys.details()]);
      return explain(warning?.message);
    }
    const attempt = { input, body, preview, isCurrent };
    if (!isDearer(preview, shownPrice)) return run(attempt);
    if (!isCurrent()) return;
    const split = preview.lineItems.find((line) => line.flashQuantity && line.regularQuantity);
    if (split) {
      // Nothing has changed: the screen shows the price of one piece, and the sale has too few.
      const { flashQuantity, regularQuantity } = split;
      const bill = _('wCFflV' /* The items cost ¥{0}. With shipping, you pay ¥{1}. */, {
        0: formatAmount(priceOfPieces(preview)),
        1: formatAmount(preview.total),
      });
      return askToOrder(attempt, bill, {
        title: _('N78lKZ' /* {0} at the flash price and {1} at the regular price */, {
          0: flashQuantity,
          1: regularQuantity,
        }),
        label: _('vyUlUd' /* Place order */),
      });
    }
    const disclosure = _(
      'nmE0xe' /* The items now cost ¥{0}, not ¥{1}. With shipping, you pay ¥{2}. */,
      {
        0: formatAmount(priceOfPieces(preview)),
        1: formatAmount(shownPrice),
        2: formatAmount(preview.total),
      },
    );
    askToOrder(attempt, disclosure);
  };

  const submit = (purchase: Purchase): void => {
    if (active.current) return;
    active.current = purchase;
    setIsStarting(true);
    void buy(purchase).finally(() => {
      if (active.current === purchase) end();
    });
  };
  return { submit, isPending: isStarting || isSubmitting };
}
