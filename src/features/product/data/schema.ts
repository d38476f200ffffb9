import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

/** A missing list counts as empty, so that the rest of the page still shows. */
const optionalList = <Item extends z.ZodType>(item: Item) =>
  z.preprocess((entries) => entries ?? [], listOf(item));

const skuSchema = z.object({
  id: z.string(),
  productId: z.string(),
  /** Equals the `colorIdentifier` of a colour, letter by letter. */
  color: z.string(),
  size: z.string(),
  /** "DEFAULT" where there is no choice of material. */
  skuMaterial: z.string(),
  /** The category's key in the catalogue. */
  skuType: z.string(),
  skuCode: z.string().catch(''),
  price: z.number(),
  /** Only active ones can be chosen and bought. */
  isActive: z.boolean(),
});
export type ProductSku = z.infer<typeof skuSchema>;

export const imageSchema = z.object({
  id: z.string(),
  url: z.string(),
  /** COVER, FLAT, MODEL, SHOWCASE, DETAIL, FULLSCREEN_MODEL, or one that this app does not know. */
  imageType: z.string().catch(''),
  /** To be compared without regard to letter case. */
  color_identifier: text,
  side: text,
  isMain: z.boolean().catch(false),
  sortOrder: z.number().catch(0),
  width: z.number().nullish().catch(null),
  height: z.number().nullish().catch(null),
});
export type ProductImage = z.infer<typeof imageSchema>;

const nameSchema = z
  .string()
  .nullish()
  .transform((name) => name ?? '');
const ownerSchema = z.object({
  id: z.string(),
  name: nameSchema,
  username: nameSchema,
  image: text,
  totalSales: z.number().catch(0),
});
export type ProductOwner = z.infer<typeof ownerSchema>;

export const productSchema = z.object({
  id: z.string(),
  title: z.string(),
  /** What a piece costs before anybody chose a variant. */
  price: z.number(),
  status: z.string().catch(''),
  /** Null for a product that was never listed. */
  listedAt: text,
  userId: z.string().catch(''),
  owner: ownerSchema.nullish().catch(null),
  categorySlug: z.string().catch(''),
  skus: optionalList(skuSchema),
  images: optionalList(imageSchema),
  priceSummary: z
    .looseObject({
      wholesaleOffer: z.looseObject({ unitPrice: z.unknown() }).nullish().catch(null),
    })
    .nullish()
    .catch(null),
  creatorWholesaleMinQuantity: z.number().catch(1),
  isFlashEligible: z.boolean().catch(false),
  totalSales: z.number().nullish().catch(null),
  params: optionalList(z.object({ label: z.string(), value: z.string() })),
});
export type Product = z.infer<typeof productSchema>;

export const productColorSchema = z.object({
  colorIdentifier: z.string(),
  displayName: z.string(),
  hexValue: z.string().catch(''),
  sortOrder: z.number().catch(0),
  isActive: z.boolean(),
});
export type ProductColor = z.infer<typeof productColorSchema>;

/** A tier of the discount for many pieces. */
export const discountRuleSchema = z.object({
  minQuantity: z.number(),
  /** What remains of the price: 0.9 is ten per cent off. */
  discountPercentage: z.number(),
  isEnabled: z.boolean(),
});
export type DiscountRule = z.infer<typeof discountRuleSchema>;
