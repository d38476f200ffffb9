import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';
import {
  hasNonEmptyMediaUri,
  hasPositiveImageDimensions,
} from '@/features/gallery/masonry/media-guards';

export type SearchResultType = 'products' | 'shops';
export type SearchSort = 'relevance' | 'sales' | 'price_asc' | 'price_desc';

const pixels = z.number().nullish().catch(null);

const productSchema = z.object({
  id: z.string(),
  status: text,
  title: z.string(),
  /** In yuan. The server sends it as text. */
  price: z.coerce.number(),
  salesCount: count,
  mainImageUrl: text,
  mainImageWidth: pixels,
  mainImageHeight: pixels,
  creator: z
    .object({
      username: z.string(),
      name: text,
      displayUsername: text,
      verified: z.boolean().catch(false),
    })
    .nullish()
    .catch(null),
});
export type SearchProduct = z.infer<typeof productSchema>;
type PicturedProduct = SearchProduct &
  Record<'mainImageWidth' | 'mainImageHeight', number> & { mainImageUrl: string };

export const hasProductImageGeometry = (product: SearchProduct): product is PicturedProduct =>
  hasNonEmptyMediaUri(product.mainImageUrl) &&
  hasPositiveImageDimensions(product.mainImageWidth, product.mainImageHeight);

const shopSchema = z.object({
  id: z.string(),
  username: z.string(),
  displayUsername: text,
  name: text,
  avatarUrl: text,
  verified: z.boolean().catch(false),
  profession: text,
  productCount: count,
  totalSales: count,
});
export type SearchShop = z.infer<typeof shopSchema>;

const blockOf = <Item extends z.ZodType>(item: Item) =>
  z.object({ items: listOf(item), total: count }).nullish();
const degraded = z.boolean().nullish();

export const resultsSchema = z
  .object({ products: blockOf(productSchema), shops: blockOf(shopSchema), degraded })
  .nullable();
/** With the offset by which it was asked for. */
export type SearchResultsPage = Partial<NonNullable<z.infer<typeof resultsSchema>>> & {
  offset: number;
};

/** Where the next page begins, or null after the last. */
export function nextOffset(page: SearchResultsPage, type: SearchResultType): number | null {
  const block = page[type];
  // An empty page would be asked for again and again, when the total is only an estimate.
  if (page.degraded || !block?.items.length) return null;
  const next = page.offset + block.items.length;
  return next < block.total ? next : null;
}

export const historySchema = z.object({
  items: listOf(z.object({ id: z.string(), keyword: z.string() })),
});
export type SearchHistoryEntry = z.infer<typeof historySchema>['items'][number];

export const hotKeywordsSchema = z.object({ items: listOf(z.object({ keyword: z.string() })) });

export const suggestionsSchema = z.object({
  items: listOf(z.object({ type: text, keyword: z.string() })),
  degraded,
});
export type SearchSuggestion = z.infer<typeof suggestionsSchema>['items'][number];
