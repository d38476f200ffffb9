import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

const point = z.tuple([z.number(), z.number()]);
const colour = z.tuple([z.number(), z.number(), z.number()]);
const optionalNumber = z.number().nullish().catch(null);

/** The pictures and figures that the server prepared for a photograph. */
const prebuiltSchema = z.looseObject({
  assetsVersion: z.union([z.number(), z.string()]).nullish(),
  derivedStats: z
    .looseObject({
      garmentRgb: colour.nullish(),
      sceneRgb: colour.nullish(),
      /** "white", "black", or "color" for all others. */
      garmentClass: text,
    })
    .nullish()
    .catch(null),
  shadingStats: z.looseObject({ p10: optionalNumber, p90: optionalNumber }).nullish().catch(null),
  depthMacroUrl: text,
  depthFineUrl: text,
  smoothMapUrl: text,
  lightMapUrl: text,
  clothMaskUrl: text,
  hairMaskUrl: text,
  photoLowUrl: text,
});

/** A photograph of a product, and where the print lies on it. All points are pixels of the photo. */
export const mockupSourceSchema = z.looseObject({
  id: z.string(),
  /** "flat", "model" or "fullscreen_model". */
  kind: z.string(),
  category: z.string().catch(''),
  side: z.string(),
  color: z.string(),
  imageUrl: z.string(),
  /** Top left, top right, bottom right, bottom left. Without it the photo takes no print. */
  target_quad: z.tuple([point, point, point, point]).nullish().catch(null),
  /** The garment: a rectangle as x, y, width and height, or a polygon. */
  bodyRect: z
    .union([z.tuple([z.number(), z.number(), z.number(), z.number()]), z.array(point)])
    .nullish()
    .catch(null),
  shadow: z
    .looseObject({
      strength: optionalNumber,
      floor: optionalNumber,
      fabric: optionalNumber,
      lightStrength: optionalNumber,
    })
    .nullish()
    .catch(null),
  lateralWrap: optionalNumber,
  clothFusion: z.boolean().nullish().catch(null),
  prebuilt: prebuiltSchema.nullish().catch(null),
});
export type MockupSource = z.infer<typeof mockupSourceSchema>;
export const mockupSourcesSchema = listOf(mockupSourceSchema);
