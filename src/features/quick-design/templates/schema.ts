import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

import { SIDES } from '../sides';

const amount = z.number().nullish().catch(null);

/** Where the print lies on the product's photograph, in pixels of the photo, and its real size. */
const printAreaSchema = z.looseObject({
  printAreaOriginalX: z.number(),
  printAreaOriginalY: z.number(),
  printAreaOriginalWidth: z.number(),
  printAreaOriginalHeight: z.number(),
  /** The outline. */
  printAreaOriginalCoords: z.array(z.tuple([z.number(), z.number()])).catch([]),
  physicalPrintWidthCm: z.number().catch(0),
  physicalPrintHeightCm: z.number().catch(0),
  /** The plate that the factory prints from, and the part of the photo that it covers. */
  factoryPlate: z
    .looseObject({
      widthPixels: z.number(),
      heightPixels: z.number(),
      dpi: z.number().nullish(),
    })
    .nullish()
    .catch(null),
  calculateFactoryArea: z
    .looseObject({ x: z.number(), y: z.number(), width: z.number(), height: z.number() })
    .nullish()
    .catch(null),
});
export type PrintAreaConfig = z.infer<typeof printAreaSchema>;

const areasBySide = z.looseObject({
  front: printAreaSchema.nullish().catch(null),
  back: printAreaSchema.nullish().catch(null),
});

const canvasConfigSchema = z.looseObject({
  defaultPrintAreas: areasBySide,
  /** Colours whose print lies elsewhere. */
  overrides: z.record(z.string(), areasBySide).nullish().catch(null),
});
export type CanvasConfig = z.infer<typeof canvasConfigSchema>;

/** A frame inside the print area, in fractions of it, that takes a picture whole. */
const placementPresetSchema = z.looseObject({
  key: z.string(),
  label: z.string().catch(''),
  iconUrl: text,
  frame: z
    .looseObject({ left: z.number(), top: z.number(), w: z.number(), h: z.number() })
    .nullish()
    .catch(null),
  /** "center", or else against the top. */
  align: z.looseObject({ v: text }).nullish().catch(null),
  isDefault: z.boolean().nullish().catch(null),
});
export type PlacementPreset = z.infer<typeof placementPresetSchema>;
const presets = listOf(placementPresetSchema).catch([]);

/** Sides that are printed together and sold as one product. */
const printComboSchema = z.looseObject({
  key: z.string(),
  displayName: z.string().catch(''),
  surfaces: z.array(z.string().trim().toLowerCase().pipe(z.enum(SIDES))),
  price: z.number().catch(0),
  costPrice: z.number().catch(0),
});
export type PrintCombo = z.infer<typeof printComboSchema>;

const templateSurfaceSchema = z.looseObject({ key: z.string(), displayName: z.string() });
export type TemplateSurface = z.infer<typeof templateSurfaceSchema>;

const templateColorSchema = z.looseObject({
  colorIdentifier: z.string(),
  displayName: z.string().catch(''),
  hexValue: text,
  previewImageUrl: text,
});
export type TemplateColor = z.infer<typeof templateColorSchema>;

/** A product that designs can go onto. */
export const productTemplateSchema = z.looseObject({
  slug: z.string(),
  /** Without it there is nowhere to print, and the product cannot be designed. */
  canvasConfig: canvasConfigSchema.nullish().catch(null),
  printCombos: listOf(printComboSchema).catch([]),
  surfaces: listOf(templateSurfaceSchema).catch([]),
  colors: listOf(templateColorSchema).catch([]),
  /** The empty product, by "<side>_<colour>" or by side alone. */
  draftImages: z.record(z.string(), z.string()).catch({}),
  placementPresets: z.record(z.string(), presets).catch({}),
  cmykDarken: amount,
  proofLutUrl: text,
  price: amount,
  costPrice: amount,
  sellingPoint: text,
});
export type ProductTemplate = z.infer<typeof productTemplateSchema>;

export const printOnDemandTemplateSchema = z.looseObject({
  id: z.string(),
  slug: z.string(),
  name: z.string().catch(''),
  price: amount,
  minPrice: amount,
  previewImageUrl: text,
  colors: listOf(z.looseObject({ previewImageUrl: text })).catch([]),
});
export type PrintOnDemandTemplate = z.infer<typeof printOnDemandTemplateSchema>;
