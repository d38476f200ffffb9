import { z } from 'zod';

import { PRODUCT_ARTWORK_SOURCE_ID } from '../artwork';

const size = z.object({ width: z.number().positive(), height: z.number().positive() });

const variantSchema = z.object({
  id: z.string(),
  kind: z.enum(['source', 'subject-cutout', 'background-cutout', 'template', 'style']),
  uri: z.string(),
  inputUri: z.string().optional(),
  libraryUrl: z.string().optional(),
  name: z.string().optional(),
});

const artworkSchema = z
  .object({
    originUri: z.string().optional(),
    sourceUri: z.string(),
    sourceAssetId: z.string().optional(),
    box: size.optional().catch(undefined),
    drawnSize: size.optional().catch(undefined),
    selectedVariantId: z.string().default(PRODUCT_ARTWORK_SOURCE_ID),
    variants: z.array(variantSchema),
  })
  .transform((artwork) => ({ ...artwork, originUri: artwork.originUri ?? artwork.sourceUri }));

const flips = { flipX: z.boolean(), flipY: z.boolean() };
/** A scale of 0 stands for a picture that was never placed. */
const normalizedTransform = z.object({
  relX: z.number(),
  relY: z.number(),
  relScale: z.number(),
  rotation: z.number(),
});

const instanceSchema = z.object({
  id: z.string().optional(),
  imageUri: z.string(),
  productArtwork: artworkSchema.optional(),
  normalizedTransform,
  ...flips,
});
export type DraftInstance = z.infer<typeof instanceSchema> & { id: string };

const sideStateSchema = z.object({ normalizedTransform, ...flips });
export type DraftSideState = z.infer<typeof sideStateSchema>;

const text = z.string().nullish().default(null);
const instances = z.array(instanceSchema).default([]);

/** What a draft keeps of a design. Older drafts hold one picture, placed by the two side states. */
export const draftDataSchema = z.object({
  selectedCategory: z.string(),
  processedImageUri: text,
  originalImageUri: text,
  bgRemovalResults: z
    .array(z.object({ id: z.string(), imageUri: z.string(), isOriginal: z.boolean() }))
    .default([]),
  selectedBgResultId: text,
  currentStep: z.string().default('editor'),
  activeSide: z.enum(['front', 'back']),
  activeSideState: sideStateSchema.nullish().default(null),
  otherSideState: sideStateSchema.nullish().default(null),
  instancesBySide: z.object({ front: instances, back: instances }).optional(),
  printComboKey: z.string().optional(),
  selectedProductColors: z.array(z.string()).default([]),
  productTitle: z.string().default(''),
});
export type DraftData = z.infer<typeof draftDataSchema>;

export const draftIndexEntrySchema = z.object({
  id: z.string(),
  name: z.string(),
  category: z.string(),
  /** Empty when there is none. */
  thumbnailUri: z.string().default(''),
  updatedAt: z.number(),
  createdAt: z.number(),
  /** Whose it is. Guests' drafts, and older ones, are those of everybody who uses the phone. */
  ownerId: z.string().optional().catch(undefined),
  /** Only the app has saved it so far, and not the user. */
  isAutomatic: z.boolean().default(false).catch(false),
});
export type DraftIndexEntry = z.infer<typeof draftIndexEntrySchema>;
