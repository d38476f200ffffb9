import type { ProductSku } from '@/features/product/data/schema';

import { type ObservedPreview, readPromoPreview } from './promo-preview';

const skus = [
  { id: 'm', price: 99 },
  { id: 'l', price: 99 },
  { id: 'mug', price: 59 },
] as ProductSku[];
const ofM = { lineItems: [{ skuId: 'm' }] } as ObservedPreview;
const answered = { data: ofM, isError: false, isFetching: false, isPlaceholderData: false };
const waiting = { ...answered, isFetching: true, isPlaceholderData: true };

test.each([
  ['its own', 'm', answered, true, false],
  ['its own, while it is read again', 'm', { ...answered, isFetching: true }, true, false],
  ['that of a SKU at the same price', 'l', waiting, true, false],
  ['none of a dearer SKU', 'mug', waiting, false, true],
  ['none of a dearer SKU while offline', 'mug', { ...waiting, isFetching: false }, false, false],
  ['none after a failure, though one is known', 'm', { ...answered, isError: true }, false, false],
  ['none without a SKU', undefined, waiting, false, false],
])('%s', (_case, skuId, query, hasPreview, isLoading) => {
  const read = readPromoPreview(query, skuId, skus);
  expect(read).toEqual({ preview: hasPreview ? ofM : undefined, isLoading });
});
