import type { SkImage } from '@shopify/react-native-skia';

import { holdPicture } from '@/features/pictures/held-picture';
import { capturePatternAreaToFile } from '@/features/product-generation/print-files';
import { learnPictureSizes } from '@/features/quick-design/canvas/learn-picture-sizes';
import { designSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import { areaOfSide } from '@/features/quick-design/side-placement';
import type { Side } from '@/features/quick-design/sides';
import type { ProductTemplate } from '@/features/quick-design/templates/template-schema';

import { proofPattern } from './soft-proof';

/** One side of the open design, as it will be printed. */
export type CapturedSide = {
  /** The print itself, as a file. */
  file: string;
  /** The print in the colours that ink gives it. */
  pattern: SkImage;
  patternKey: string;
  /** Width over height of the print on the product. */
  printAspect: number;
  /** What the side looked like. A picture made of an older one must not be sold. */
  signature: string;
  release: () => void;
};

/** Draws a side of the open design, whether it was ever shown or not. Null when it has no print. */
export async function captureSide(
  template: ProductTemplate,
  side: Side,
): Promise<CapturedSide | null> {
  await learnPictureSizes(side);
  useDesignStore.getState().settleSide(side);
  const design = useDesignStore.getState();
  const instances = design.instancesBySide[side];
  // One print serves all colours of the product.
  const area = areaOfSide({ ...design, activeColor: null }, template, side);
  if (!area) return null;

  const { config, layout } = area;
  const printed = { instances, printAreaConfig: config, canvasLayout: layout };
  const file = await capturePatternAreaToFile(printed);
  if (!file) return null;
  const { physicalPrintWidthCm: width, physicalPrintHeightCm: height } = config;
  return {
    file,
    ...(await proofFile(file, template)),
    patternKey: `headless-${file}`,
    printAspect: height > 0 ? width / height : 1,
    signature: designSignature(instances),
  };
}

async function proofFile(file: string, { cmykDarken, proofLutUrl }: ProductTemplate) {
  const { image, release } = await holdPicture(file);
  const proofed = await proofPattern(image, { darken: cmykDarken ?? 0, lutUrl: proofLutUrl });
  if (!proofed) return { pattern: image, release };
  release();
  return { pattern: proofed, release: () => proofed.dispose() };
}
