import type { SkImage } from '@shopify/react-native-skia';

import { holdPicture } from '@/features/pictures/held-picture';
import type { DesignDocument } from '@/features/quick-design/design-document';
import type { DesignInstance } from '@/features/quick-design/design-instance';
import { designSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import { learnPictureSizes } from '@/features/quick-design/learn-picture-sizes';
import { capturePatternAreaToFile } from '@/features/quick-design/print-files';
import { sideForPrint, type SideArea } from '@/features/quick-design/side-placement';
import type { Side } from '@/features/quick-design/sides';
import type { ProductTemplate } from '@/features/quick-design/templates/schema';

import { proofPattern } from './soft-proof';

/** One side of a design as it will be printed. */
export type PrintedSide = {
  /** The print itself, as a file. */
  file: string;
  instances: DesignInstance[];
  area: SideArea;
  /** Width over height of the print on the product. */
  printAspect: number;
  /** What the side looked like. A picture made of an older one must not be sold. */
  signature: string;
};

export type CapturedSide = Pick<PrintedSide, 'printAspect' | 'signature'> & {
  /** The print in the colours that ink gives it. */
  pattern: SkImage;
  patternKey: string;
  release: () => void;
};

/** Gives the pictures of a side of the open design their places, whether it was ever shown or not. */
export async function placePictures(side: Side): Promise<void> {
  await learnPictureSizes(side);
  useDesignStore.getState().settleSide(side);
}

/** Draws a side whose pictures have their places. Null when it has no print. */
export async function printSide(
  design: DesignDocument,
  template: ProductTemplate,
  side: Side,
): Promise<PrintedSide | null> {
  const print = sideForPrint(design, template, side);
  if (!print) return null;
  const { area, instances } = print;
  const { config, layout } = area;
  const file = await capturePatternAreaToFile({
    instances,
    printAreaConfig: config,
    canvasLayout: layout,
  });
  if (!file) return null;
  const { physicalPrintWidthCm: width, physicalPrintHeightCm: height } = config;
  const printAspect = height > 0 ? width / height : 1;
  const signature = designSignature(design.instancesBySide[side]);
  return { file, instances, area, printAspect, signature };
}

/** Reads a print for photographs. */
export async function proofSide(
  { file, printAspect, signature }: PrintedSide,
  { cmykDarken, proofLutUrl }: ProductTemplate,
): Promise<CapturedSide> {
  const print = { patternKey: `headless-${file}`, printAspect, signature };
  const { image, release } = await holdPicture(file);
  const proofed = await proofPattern(image, { darken: cmykDarken ?? 0, lutUrl: proofLutUrl });
  if (!proofed) return { ...print, pattern: image, release };
  release();
  return { ...print, pattern: proofed, release: () => proofed.dispose() };
}

/** A side of the open design, for photographs. Null when it has no print. */
export async function captureSide(
  template: ProductTemplate,
  side: Side,
): Promise<CapturedSide | null> {
  await placePictures(side);
  const print = await printSide(useDesignStore.getState(), template, side);
  return print && proofSide(print, template);
}
