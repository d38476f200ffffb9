import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';

const words = z.string().catch('');

/** One line to buy, as the screen that starts a purchase knows it. */
const checkoutItemSchema = z.object({
  skuId: z.string().min(1),
  productId: z.string().min(1),
  productName: words,
  productImage: words,
  creatorName: words,
  creatorImage: words,
  color: words,
  size: words,
  material: words,
  skuCategory: words,
  /** Known at hand-off, and shown until the server has said what it costs. */
  price: z.number().min(0),
  quantity: z.int().min(1),
});
export type CheckoutItem = z.infer<typeof checkoutItemSchema>;

const linesSchema = z
  .array(checkoutItemSchema)
  .refine((lines) => new Set(lines.map(({ skuId }) => skuId)).size === lines.length);

/** Lines that came as text in a route, which anybody can write; null unless all are usable. */
export function parseCheckoutItems(json: string): CheckoutItem[] | null {
  try {
    return linesSchema.safeParse(JSON.parse(json)).data ?? null;
  } catch {
    return null;
  }
}

export type CouponSelection =
  | { kind: 'auto' }
  | { kind: 'code'; couponCode: string }
  | { kind: 'instance'; userCouponId: string }
  | { kind: 'none' };

const discountSchema = z.looseObject({
  type: words,
  label: words,
  /** What it takes off. */
  amount: z.number(),
  flashSaleOwnerId: text,
  flashCampaignId: text,
  endsAt: text,
  stockLeft: z.number().nullish(),
});

const lineItemSchema = z.looseObject({
  skuId: z.string(),
  productId: z.string(),
  quantity: count,
  unitPrice: z.number(),
  /** How many of them are sold at the price of a flash sale. */
  flashQuantity: count,
  regularQuantity: count,
  flashCampaignId: text,
  flashSaleOwnerId: text,
});

/** What the server would ask for a purchase, in yuan. */
export const checkoutPreviewSchema = z.looseObject({
  subtotal: z.number(),
  discounts: listOf(discountSchema),
  shipping: z.looseObject({ amount: z.number(), freeReason: text }),
  total: z.number(),
  appliedCoupon: z.looseObject({ name: z.string(), source: words }).nullish().catch(null),
  lineItems: listOf(lineItemSchema),
  warnings: listOf(z.looseObject({ code: words, message: words })),
  /** Names this priced state. An order is accepted only with it. */
  pricingFingerprint: words,
  serverTime: text,
});
export type CheckoutPreview = z.infer<typeof checkoutPreviewSchema>;
export type CheckoutDiscount = CheckoutPreview['discounts'][number];
export type CheckoutLineItem = CheckoutPreview['lineItems'][number];

const BLOCKING = ['PRODUCT_DELISTED', 'CREATOR_WHOLESALE_MIN_QTY'];

/** The first warning with which nothing can be ordered; all others only inform. */
export const blockingWarning = (preview: CheckoutPreview | undefined) =>
  preview?.warnings.find(({ code }) => BLOCKING.includes(code));

/** What the pieces cost without their delivery, of which a product's page says nothing. */
export const priceOfPieces = ({ total, shipping }: CheckoutPreview): number =>
  total - shipping.amount;

/** Whether the pieces cost more than they did where the buyer saw their price. */
export const isDearer = (preview: CheckoutPreview, shownPrice: number): boolean =>
  // Less than a cent is what floating numbers make of equal amounts.
  priceOfPieces(preview) - shownPrice > 0.005;

/** The body of a preview request. */
const previewInputSchema = z.object({
  items: z.array(z.object({ skuId: z.string(), quantity: z.number() })),
  addressId: z.string().optional(),
  userCouponId: z.string().optional(),
  couponCode: z.string().optional(),
  noCoupon: z.literal(true).optional(),
});
export type CheckoutPreviewInput = z.infer<typeof previewInputSchema>;

/** The body of an order. */
export const createOrderInputSchema = previewInputSchema.extend({
  pricingFingerprint: z.string(),
  source: z.string().optional(),
});
export type CreateOrderInput = z.infer<typeof createOrderInputSchema>;

/** A price together with what it was asked for. */
export type ResolvedCheckoutPreview = {
  preview: CheckoutPreview;
  input: CheckoutPreviewInput;
  contextKey: string;
};

type Purchase = {
  items: Pick<CheckoutItem, 'skuId' | 'quantity'>[];
  addressId?: string | null;
  couponSelection: CouponSelection;
};

export function buildCheckoutPreviewInput({
  items,
  addressId,
  couponSelection,
}: Purchase): CheckoutPreviewInput {
  return {
    items: items.map(({ skuId, quantity }) => ({ skuId, quantity })),
    ...(addressId && { addressId }),
    ...couponField(couponSelection),
  };
}

function couponField(selection: CouponSelection) {
  if (selection.kind === 'code') return { couponCode: selection.couponCode };
  if (selection.kind === 'instance') return { userCouponId: selection.userCouponId };
  return selection.kind === 'none' ? { noCoupon: true as const } : {};
}

/** Equal for two inputs exactly when the same would be ordered, whatever it costs. */
export function getCheckoutContextKey(input: CheckoutPreviewInput): string {
  const { items, addressId, couponCode, userCouponId, noCoupon } = input;
  return JSON.stringify({
    items: items.map(({ skuId, quantity }) => [skuId, quantity]),
    addressId: addressId ?? null,
    couponCode: couponCode ?? null,
    userCouponId: userCouponId ?? null,
    noCoupon: noCoupon ?? null,
  });
}

export const buildCreateOrderInput = (
  input: CheckoutPreviewInput,
  pricingFingerprint: string,
  source?: string,
): CreateOrderInput => ({ ...input, pricingFingerprint, ...(source && { source }) });

type Submission = {
  currentPreviewInput: CheckoutPreviewInput | null;
  resolvedPreview: ResolvedCheckoutPreview | undefined;
  isPreviewFetching: boolean;
  source?: string;
};

/** The order to send, or null while the price on the screen is not that of the purchase on it. */
export function getCheckoutSubmissionInput({
  currentPreviewInput: input,
  resolvedPreview,
  isPreviewFetching,
  source,
}: Submission): CreateOrderInput | null {
  if (!input?.addressId || !resolvedPreview || isPreviewFetching) return null;
  const { preview, contextKey } = resolvedPreview;
  const isForThis =
    getCheckoutContextKey(resolvedPreview.input) === contextKey &&
    getCheckoutContextKey(input) === contextKey;
  if (!isForThis || !preview.pricingFingerprint) return null;
  return buildCreateOrderInput(input, preview.pricingFingerprint, source);
}
