/** What pictures can show a print on. Each of these was photographed, and is dyed in any colour. */
export type Product = 'tee' | 'hoodie' | 'tote' | 'cap' | 'mug' | 'cushion';
/** How the product is shown: alone, hanging on a wall, worn by somebody, or filling a screen. */
export type Shot = 'flat' | 'hanging' | 'worn' | 'whole';

export const CLOTH_COLOURS = {
  white: '#F8F7F3',
  black: '#23252B',
  grey: '#B9BDC3',
  navy: '#27395C',
  sand: '#DCCBB0',
  moss: '#66785A',
  rose: '#E9B9B4',
  sky: '#A9CBE3',
  brick: '#A94A36',
} as const;
export type ClothColour = keyof typeof CLOTH_COLOURS;

export const isClothColour = (name: string): name is ClothColour =>
  Object.hasOwn(CLOTH_COLOURS, name);

export type Garment = {
  product: Product;
  colour: ClothColour;
  side?: 'front' | 'back';
  shot?: Shot;
};
