import { normalized } from '@/lib/normalized';

import type { DesignDocument } from './design-document';
import { type DesignInstance } from './design-instance';
import { isPendingDefaultTransform, normalizeTransform } from './geometry';
import { areaOfSide } from './side-placement';
import type { ProductTemplate } from './templates/schema';
import { type Side, SIDES } from './sides';

/** Tells whether pictures on photographs still show the design. */
export const designSignature = (instances: DesignInstance[]): string =>
  instances.map((instance) => lookOf(instance).join('|')).join(';');

const lookOf = (instance: DesignInstance) => {
  const { imageUri, translateX, translateY, scale, rotation, flipX, flipY } = instance;
  return [imageUri, translateX, translateY, scale, rotation, flipX, flipY];
};

type Product = Pick<
  DesignDocument,
  'selectedCategory' | 'selectedProductColors' | 'productTitle' | 'instancesBySide'
> & { printComboKey: string; surfaces: string[] };

const sorted = (texts: string[]) => [...new Set(texts.map(normalized))].sort();
const printedSides = (surfaces: string[]) =>
  sorted(surfaces).filter((surface): surface is Side => SIDES.includes(surface as Side));

/** Two designs with the same text are the same product. It lasts as long as the design is open. */
export function computeProductGenerationSignature(product: Product): string {
  const surfaces = printedSides(product.surfaces);
  return JSON.stringify({
    category: normalized(product.selectedCategory),
    printComboKey: normalized(product.printComboKey),
    surfaces,
    colors: sorted(product.selectedProductColors),
    title: product.productTitle.trim(),
    instances: surfaces.map((side) => [side, product.instancesBySide[side].map(lookOf)]),
  });
}

const rounded = (value: number) => Number(value.toFixed(4));

/**
 * The same for a design that was saved and opened again, though its pictures have other addresses
 * then, and its places other last digits. A product that may exist already is asked for by this
 * text, or an app that died in between would make a second one.
 */
export function productIdentity(
  design: DesignDocument,
  template: ProductTemplate,
  { printComboKey, surfaces }: { printComboKey: string; surfaces: string[] },
): string {
  const placed = printedSides(surfaces).map((side) => {
    const area = areaOfSide(design, template, side);
    const pictures = design.instancesBySide[side].map((instance) => {
      const { productArtwork: artwork, flipX, flipY } = instance;
      const isPlaced = area && !isPendingDefaultTransform(instance);
      const place = isPlaced && normalizeTransform(instance, area.rect);
      return [
        artwork.originUri,
        artwork.selectedVariantId,
        place && [place.relX, place.relY, place.rotation].map(rounded),
        place && rounded(place.relScale * (artwork.box?.width ?? 1)),
        flipX,
        flipY,
      ];
    });
    return [side, pictures];
  });
  const { selectedCategory, selectedProductColors, productTitle } = design;
  return JSON.stringify([
    normalized(selectedCategory),
    normalized(printComboKey),
    sorted(selectedProductColors),
    productTitle.trim(),
    placed,
  ]);
}
