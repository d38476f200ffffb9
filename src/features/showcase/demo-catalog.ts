import type { ProductColor, ProductSku } from '@/features/product/data/schema';

/** The id of a product that is built into the app and asks the server for nothing. */
export const DEMO_PRODUCT_ID = 'mock';

export const MOCKUP_SIZES = ['S', 'M', 'L', 'XL', '2XL', '3XL'];
export const MOCKUP_MATERIALS = ['MOCK_SOFT', 'MOCK_STRUCTURED'];
export const MOCKUP_EXAMPLE_PRICE = 99;
export const MOCKUP_EXAMPLE_ORIGINAL_PRICE = 129;

export const MOCKUP_COLOR_OPTIONS: ProductColor[] = [
  ['WHITE', '#FFFFFF'],
  ['BLACK', '#020304'],
  ['MIST_BLUE', '#AFC3DB'],
  ['DUSTY_PINK', '#E2CFD1'],
  ['CREAM', '#F0D9AD'],
  ['LILAC', '#E6B8EB'],
].map(([colorIdentifier = '', hexValue = ''], sortOrder) => ({
  colorIdentifier,
  displayName: colorIdentifier,
  hexValue,
  sortOrder,
  isActive: true,
}));

/** For the colours of a product whose own colours could not be read. */
export const MOCKUP_FALLBACK_HEXES = MOCKUP_COLOR_OPTIONS.map(({ hexValue }) => hexValue);

export const MOCKUP_SKUS: ProductSku[] = MOCKUP_COLOR_OPTIONS.flatMap(({ colorIdentifier }) =>
  MOCKUP_MATERIALS.flatMap((skuMaterial) =>
    MOCKUP_SIZES.map((size) => {
      const variant = `${colorIdentifier}-${skuMaterial}-${size}`;
      return {
        id: `mock-${variant}`,
        productId: DEMO_PRODUCT_ID,
        size,
        color: colorIdentifier,
        skuCode: `MOCK-${variant}`,
        skuType: 'T_SHIRT',
        skuMaterial,
        price: MOCKUP_EXAMPLE_PRICE,
        isActive: true,
      };
    }),
  ),
);
