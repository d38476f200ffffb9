import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

import { getAllowedProductTransitions } from '../data/availability';
import { priceSummarySchema } from '../data/card-price';
import { imageSchema } from '../data/schema';

/** Products as their creator sees and manages them. */

/** The server may send others, which are shown by the names that it gives them. */
export type ManagedProductStatus = 'UNLISTED' | 'LISTED' | 'DELISTED';

const flag = z.boolean().catch(false);

const managedImageSchema = imageSchema.extend({
  /** Made by us: it can neither be deleted nor become the main picture. */
  isSystemSeeded: flag,
});
export type ManagedProductImage = z.infer<typeof managedImageSchema>;

const colorSchema = z.object({
  colorIdentifier: z.string(),
  displayName: z.string().catch(''),
  hexValue: z.string().catch(''),
  isActive: flag,
  /** Still named, but never to be switched on again. */
  isDeleted: flag,
});
export type ManagedProductColor = z.infer<typeof colorSchema>;

const price = z.number().nullish().catch(null);
const permissionsSchema = z.object({
  canChangeStatus: flag,
  canEditPrice: flag,
  canEditTitle: flag,
  canEditDescription: flag,
  canDeleteProduct: flag,
  canToggleColorActive: flag,
  canAppendImages: flag,
  canReorderImages: flag,
  canSetMainCover: flag,
  canDeleteImages: flag,
  /** Bounds hold only above 0. */
  minPrice: price,
  maxPrice: price,
  wholesalePrice: price,
});

export const managedProductSchema = z.object({
  id: z.string(),
  title: z.string().catch(''),
  description: text,
  price: z.number().catch(0),
  status: z.string().catch(''),
  skuCategory: z.string().catch(''),
  userId: z.string().catch(''),
  ownerName: text,
  ownerUsername: text,
  createdAt: text,
  updatedAt: text,
  colors: listOf(colorSchema).catch([]),
  images: listOf(managedImageSchema).catch([]),
  permissions: permissionsSchema.catch(permissionsSchema.parse({})),
});
export type ManagedProduct = z.infer<typeof managedProductSchema>;

/** The server takes one field at a time. */
export type BaseFields = Partial<Pick<ManagedProduct, 'title' | 'description' | 'price'>>;

export type NewImage = {
  assetId: string;
  imageType: string;
  /** The sum of the photo. Each upload gives it another `assetId`, and so a retry is recognised. */
  photoMd5?: string;
};
export type ImageOrder = { imageType: string; items: { imageId: string; sortOrder: number }[] };

const soldCount = z.number().nullish().catch(null);
const ownProductSchema = z.object({
  id: z.string(),
  title: z.string().catch(''),
  status: z.string().nullish().catch(null),
  price: z.number().catch(0),
  priceSummary: priceSummarySchema,
  images: listOf(imageSchema).catch([]),
  salesCount: soldCount,
  skus: listOf(z.object({ salesCount: soldCount })).catch([]),
  _count: z.object({ skus: z.number() }).nullish().catch(null),
  /** The names of the colours, separated by commas. */
  color: text,
});
/** A row of the lists of one's own products. */
export type OwnProduct = z.infer<typeof ownProductSchema>;

export const ownProductPageSchema = z.object({
  data: listOf(ownProductSchema),
  pagination: z.object({ page: z.number(), totalPages: z.number() }),
});

export const canEditProductPrice = (status: string, canEditPrice: boolean) =>
  status === 'LISTED' && canEditPrice;

export const canTransitionProductStatus = (status: string, canChangeStatus: boolean) =>
  canChangeStatus && getAllowedProductTransitions(status).length > 0;
