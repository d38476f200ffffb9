import type { CreationSource } from '@/features/creation/creation-source';
import type { ImageTemplateChoice } from '@/features/image-tools/template-choices';
import { addEntry } from '@/features/quick-design/undo-list';
import { isImageMimeType } from '@/lib/image-media-type';

export type ArtworkRatio = 'default' | '1:1' | '3:4' | '16:9';
export type ArtworkCutout = 'cutout' | 'patternCutout' | 'enhancedCutout';
export type ArtworkImageVariant = 'source' | ArtworkCutout;

export type ArtworkTemplateChoice = ImageTemplateChoice;

/** What was made from a layer by a template or in a style. */
export type ArtworkTemplateResult = {
  templateId: string;
  template: ArtworkTemplateChoice;
  /** The image that it was made from. */
  inputUri: string;
  uri: string;
};

/** Something that is being made for a layer. */
export type ArtworkGenerationJob = {
  taskId: string;
  template: ArtworkTemplateChoice;
  targetLayerId: string;
  /** The first image of the layer when it began. */
  targetSourceUri: string;
  /** The image that it is made from. */
  targetImageUri: string;
};

export type ArtworkLayer = {
  id: string;
  name: string;
  /** Where the first image is in the user's library. */
  sourceAssetId: string | null;
  sourceUri: string;
  cutoutUri: string | null;
  cutoutInputUri: string | null;
  patternCutoutUri: string | null;
  patternCutoutInputUri: string | null;
  enhancedCutoutUri: string | null;
  enhancedCutoutInputUri: string | null;
  /** The oldest first, one for each template. */
  templateResults: ArtworkTemplateResult[];
  /** The image that shows now: one of those above. */
  uri: string;
  imageWidth: number | null;
  imageHeight: number | null;
  /** How far its middle lies from that of the canvas, as shares of the canvas. */
  translateX: number;
  translateY: number;
  /** 1 fits the canvas. */
  scale: number;
  /** Degrees clockwise. */
  rotation: number;
  flipX: boolean;
  flipY: boolean;
  opacity: number;
};

export type ArtworkDocument = {
  ratio: ArtworkRatio;
  /** Width over height, for the ratio "default". */
  defaultAspectRatio: number;
  /** The first one lies at the bottom. */
  layers: ArtworkLayer[];
  selectedLayerId: string | null;
};

/** A document with the states that it came from. */
export type EditedArtwork = ArtworkDocument & { history: ArtworkDocument[]; historyIndex: number };

export const isPositive = (value: number | null | undefined): value is number =>
  Number.isFinite(value) && Number(value) > 0;

const SHORT_SIDE = 1080;
const RATIOS: Record<Exclude<ArtworkRatio, 'default'>, number> = {
  '1:1': 1,
  '3:4': 0.75,
  '16:9': 16 / 9,
};

/** The pixels of the finished picture. */
export function getArtworkExportSize(ratio: ArtworkRatio, defaultAspectRatio = 1) {
  const value =
    ratio !== 'default' ? RATIOS[ratio] : isPositive(defaultAspectRatio) ? defaultAspectRatio : 1;
  return value >= 1
    ? { width: Math.round(SHORT_SIDE * value), height: SHORT_SIDE }
    : { width: SHORT_SIDE, height: Math.round(SHORT_SIDE / value) };
}

/** Width over height of the finished picture, which the canvas has too. */
export function getArtworkRatioValue(ratio: ArtworkRatio, defaultAspectRatio = 1): number {
  const { width, height } = getArtworkExportSize(ratio, defaultAspectRatio);
  return width / height;
}

let lastNumber = 0;
/** The number that a new draft gets; only layers use numbers up. */
export const nextNumber = () => lastNumber + 1;

export function createLayer(source: string | CreationSource, name: string): ArtworkLayer {
  lastNumber += 1;
  const { uri, width, height, contentType, userAsset } =
    typeof source === 'string' ? ({ uri: source } as CreationSource) : source;
  return {
    id: `artwork-layer-${Date.now()}-${lastNumber}`,
    name,
    sourceAssetId: (isImageMimeType(contentType) && userAsset?.assetId) || null,
    sourceUri: uri,
    ...NO_CUTOUTS,
    templateResults: [],
    uri,
    imageWidth: isPositive(width) ? width : null,
    imageHeight: isPositive(height) ? height : null,
    translateX: 0,
    translateY: 0,
    scale: 1,
    rotation: 0,
    flipX: false,
    flipY: false,
    opacity: 1,
  };
}

const NO_CUTOUTS = {
  cutoutUri: null,
  cutoutInputUri: null,
  patternCutoutUri: null,
  patternCutoutInputUri: null,
  enhancedCutoutUri: null,
  enhancedCutoutInputUri: null,
};

/** The document alone, without what an editor keeps around it. */
export const documentOf = (state: ArtworkDocument): ArtworkDocument => ({
  ratio: state.ratio,
  defaultAspectRatio: state.defaultAspectRatio,
  layers: state.layers,
  selectedLayerId: state.selectedLayerId,
});

/** Notes the new state, to which undo and redo come back. */
export function withHistory(state: EditedArtwork, document: ArtworkDocument): EditedArtwork {
  const list = { entries: state.history, index: state.historyIndex };
  const { entries, index } = addEntry(list, document);
  return { ...document, history: entries, historyIndex: index };
}

export const withLayer = (
  document: ArtworkDocument,
  layerId: string,
  patch: Partial<ArtworkLayer>,
): ArtworkDocument => ({
  ...document,
  layers: document.layers.map((layer) => (layer.id === layerId ? { ...layer, ...patch } : layer)),
});

/** The selection passes to the layer above, or else to the one below. */
export function withoutLayer(document: ArtworkDocument, layerId: string): ArtworkDocument {
  const index = document.layers.findIndex(({ id }) => id === layerId);
  const layers = document.layers.filter(({ id }) => id !== layerId);
  const isSelected = document.selectedLayerId === layerId;
  const next = (layers[index] ?? layers[index - 1])?.id ?? null;
  return { ...document, layers, selectedLayerId: isSelected ? next : document.selectedLayerId };
}

/** Null where there is no place to go to. */
export function withLayerMoved(
  document: ArtworkDocument,
  layerId: string,
  offset: number,
): ArtworkDocument | null {
  const from = document.layers.findIndex(({ id }) => id === layerId);
  const layers = [...document.layers];
  const [moved, other] = [layers[from], layers[from + offset]];
  if (!moved || !other) return null;
  layers[from] = other;
  layers[from + offset] = moved;
  return { ...document, layers };
}

const FURTHEST = 0.45;
const within = (value: number) => Math.min(Math.max(value, -FURTHEST), FURTHEST);

/** Changes the shape of the canvas, and brings layers that would now lie outside back into it. */
export const withRatio = (document: ArtworkDocument, ratio: ArtworkRatio): ArtworkDocument => ({
  ...document,
  ratio,
  layers: document.layers.map((layer) => ({
    ...layer,
    translateX: within(layer.translateX),
    translateY: within(layer.translateY),
  })),
});

/** A layer that begins anew with another image, at the same place. */
export const newSource = (uri: string): Partial<ArtworkLayer> => ({
  sourceUri: uri,
  uri,
  sourceAssetId: null,
  ...NO_CUTOUTS,
  templateResults: [],
});

export const imageOf = (layer: ArtworkLayer, variant: ArtworkImageVariant): string | null =>
  variant === 'source' ? layer.sourceUri : layer[`${variant}Uri`];

export const imagesOf = (layer: ArtworkLayer): (string | null)[] => [
  layer.sourceUri,
  layer.cutoutUri,
  layer.patternCutoutUri,
  layer.enhancedCutoutUri,
  ...layer.templateResults.flatMap(({ uri, inputUri }) => [uri, inputUri]),
];

const CUTOUTS: ArtworkCutout[] = ['cutout', 'patternCutout', 'enhancedCutout'];
const inputOf = (layer: ArtworkLayer, kind: ArtworkCutout) =>
  layer[`${kind}InputUri`] ?? layer.sourceUri;

/**
 * The image that a tool begins with. A new cut-out begins where the one that shows began, and styles
 * do not pile up.
 */
export function resolveArtworkProcessingSourceUri(
  layer: ArtworkLayer,
  purpose: 'cutout' | 'style',
): string {
  if (purpose === 'cutout') {
    const shown = CUTOUTS.find((kind) => layer[`${kind}Uri`] === layer.uri);
    return shown ? inputOf(layer, shown) : layer.uri;
  }
  const style = layer.templateResults.find(
    ({ template, uri }) => template.kind === 'STYLE_REF' && uri === layer.uri,
  );
  return style?.inputUri ?? layer.uri;
}

/** The cut-out that was made from this very image, or null. */
export const resolveArtworkCutoutResultUri = (
  layer: ArtworkLayer,
  kind: ArtworkCutout,
  inputUri: string,
): string | null => (inputOf(layer, kind) === inputUri ? layer[`${kind}Uri`] : null);

type WithTemplate = { template?: ArtworkTemplateChoice };

type LayerTemplates = {
  results: WithTemplate[];
  generations: WithTemplate[];
  recommendations: (ArtworkTemplateChoice | undefined)[];
  /** Those that the user sees already, which keep their places. */
  visibleOrder?: string[];
};

/** Each template once: those that made something for the layer, then those that are at it. */
export function prioritizeLayerTemplateChoices({
  results,
  generations,
  recommendations,
  visibleOrder = [],
}: LayerTemplates): ArtworkTemplateChoice[] {
  const used = [...results, ...generations].map(({ template }) => template);
  const known = new Map<string, ArtworkTemplateChoice>();
  for (const template of [...used, ...recommendations]) {
    if (template && !known.has(template.id)) known.set(template.id, template);
  }
  const order = new Set([...visibleOrder, ...known.keys()]);
  return [...order].flatMap((id) => known.get(id) ?? []);
}
