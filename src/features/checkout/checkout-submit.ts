import { useIsFocused, useNavigation } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useRef } from 'react';

import { useOneRun } from '@/lib/one-run';
import { useNewest } from '@/lib/use-newest';

import { takeAwaitedPurchase } from './direct-purchase';
import { type OrderCallbacks, useOrderAttempts } from './order-attempts';
import {
  type CheckoutPreview,
  type CheckoutPreviewInput,
  getCheckoutContextKey,
  getCheckoutSubmissionInput,
  isDearer,
  priceOfPieces,
  type ResolvedCheckoutPreview,
} from './schema';

type CheckoutSubmit = OrderCallbacks & {
  /** What is on the screen now. */
  previewInput: CheckoutPreviewInput | null;
  resolvedPreview: ResolvedCheckoutPreview | undefined;
  isPreviewFetching?: boolean;
  source?: string;
};

/** Orders what is on the screen, at the price that is on the screen. */
export function useCheckoutSubmit({
  previewInput,
  resolvedPreview,
  isPreviewFetching = false,
  source,
  onCreated,
  ...callbacks
}: CheckoutSubmit) {
  const orderedKey = useRef<string | null>(null);
  const { run, isSubmitting } = useOrderAttempts({
    ...callbacks,
    source,
    onCreated: (order) => {
      orderedKey.current = newestKey();
      onCreated(order);
    },
  });
  const screen = useNavigation();
  const currentKey = previewInput && getCheckoutContextKey(previewInput);
  // Read after waits, when the purchase on the screen may be another one.
  const newestKey = useNewest(currentKey);

  const submit = useOneRun(async () => {
    const body = getCheckoutSubmissionInput({
      currentPreviewInput: previewInput,
      resolvedPreview,
      isPreviewFetching,
      source,
    });
    if (!body || !previewInput || !resolvedPreview) return;
    // It has been ordered, and the screen is about to leave.
    if (orderedKey.current === currentKey) return;
    const isReplaced = () => newestKey() !== currentKey;
    const isCurrent = () => !isReplaced() && screen.isFocused();
    const { preview } = resolvedPreview;
    await run({ input: previewInput, body, preview, isCurrent, isReplaced });
  });
  return { submit, isSubmitting };
}

type AutoSubmit = {
  purchase: string | undefined;
  hasAddress: boolean;
  preview: CheckoutPreview | undefined;
  canSubmit: boolean;
  submit: () => unknown;
};

/**
 * Sends the order of a buyer who has pressed "buy" before coming here, once. Not while the address
 * book covers the checkout, where the address may still change. What costs more than the buyer has
 * seen is not sent: the price is here, and the buyer presses again.
 */
export function useAutoCheckoutSubmit(checkout: AutoSubmit): void {
  const { purchase, hasAddress, preview, canSubmit } = checkout;
  const isFocused = useIsFocused();
  // The screen that led here knows the price of one piece, but a sale may have too few for all.
  const shownPrice = useRef<number | null>(null);
  useEffect(() => {
    if (isFocused && preview && !hasAddress) shownPrice.current = priceOfPieces(preview);
  }, [isFocused, preview, hasAddress]);

  const submitOnce = useEffectEvent(() => {
    const awaited = preview && takeAwaitedPurchase(purchase);
    if (!awaited || isDearer(preview, shownPrice.current ?? awaited.shownPrice)) return;
    void checkout.submit();
  });
  useEffect(() => {
    if (isFocused && canSubmit) submitOnce();
  }, [isFocused, canSubmit, purchase]);
}
