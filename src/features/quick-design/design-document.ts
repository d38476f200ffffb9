import { mapKept } from '@/lib/map-kept';

import { createProductArtwork, type PictureSize } from './artwork';
import {
  type CanvasLayout,
  DEFAULT_PATTERN_TRANSFORM,
  type DesignInstance,
  type Flips,
  type InstancesBySide,
  newInstance,
  type PatternTransform,
  type Placement,
  transformOf,
  UNPLACED,
} from './design-instance';
import type { DraftInstance } from './drafts/draft-schema';
import { type Side, SIDES } from './sides';

export type BgRemovalResult = { id: string; label: string; imageUri: string; isOriginal: boolean };

export type GenerationStatus =
  | 'idle'
  | 'uploading-meme'
  | 'rendering-effects'
  | 'uploading-effects'
  | 'generating-factory'
  | 'creating-product'
  | 'done'
  | 'error';

/** How each side's photo lay on the canvas when it was last shown, and which photo that was. */
type SideLayouts = Partial<Record<Side, CanvasLayout & { photoUrl?: string }>>;

/** How a side was left. */
export type SideState = Flips & {
  patternTransform: PatternTransform;
  history: Placement[];
  historyIndex: number;
};

/** How a product was left when the user went on to another one. */
export type CategoryState = SideState & {
  activeColor: string | null;
  activeSide: Side;
  selectedComboKey: string | null;
  instancesBySide: InstancesBySide;
  selectedInstanceId: string | null;
  sideData: Partial<Record<Side, SideState>>;
  selectedProductColors: string[];
  productTitle: string;
  pendingDraftRestore: PendingDraftRestore | null;
  canvasLayouts: SideLayouts;
};

/** Pictures of a restored draft that still wait for the canvas to tell where the print area is. */
export type PendingDraftRestore = Record<Side, DraftInstance[]>;

/** Fields that begin with "_" are bookkeeping. */
export type DesignDocument = Flips & {
  currentStep: 'bg-removal' | 'editor' | 'confirm' | 'generating';
  /** The slug of the product. */
  selectedCategory: string;
  sourceType: 'album';
  originalImageUri: string | null;
  segmentationSourceUri: string | null;
  isPreparingImage: boolean;
  _prepareRequestId: number;
  bgRemovalResults: BgRemovalResult[];
  selectedBgResultId: string | null;
  processedImageUri: string | null;

  /** The product whose template the editor has loaded. */
  activeTemplateSlug: string | null;
  activeColor: string | null;
  activeSide: Side;
  /** Null means the product's first combo. */
  selectedComboKey: string | null;

  /**
   * This and the two flips are the live place of the selected picture. `commitLiveTransform` writes
   * them into its entry in `instancesBySide`.
   */
  patternTransform: PatternTransform;
  instancesBySide: InstancesBySide;
  /** Always one of the active side. */
  selectedInstanceId: string | null;
  isPatternSelected: boolean;

  /** Files by the id of their photograph: quick previews, and the pictures for the product. */
  mockupPreviewUrls: Record<string, string>;
  productRenderUrls: Record<string, string>;
  /** The design that these were made from: the side shown then, and each side by itself. */
  _mockupRenderSig: string | null;
  _sideRenderSigs: Partial<Record<Side, string>>;
  _previewRequestId: number;

  selectedProductColors: string[];
  productTitle: string;
  generationStatus: GenerationStatus;
  createdProductId: string | null;
  generatedProductSignature: string | null;
  error: string | null;

  /** Of the active side. */
  _history: Placement[];
  _historyIndex: number;
  _sideData: Partial<Record<Side, SideState>>;
  _categoryData: Record<string, CategoryState>;
  /** The canvas as it lies now, and the layout that the placements of each side count in. */
  _canvasLayout: CanvasLayout | null;
  _canvasLayouts: SideLayouts;

  _activeDraftId: string | null;
  _activeDraftName: string | null;
  /** There are edits that no draft holds. */
  _isDirty: boolean;
  _pendingDraftRestore: PendingDraftRestore | null;
  _draftThumbnailUri: string | null;
  _hasEnteredEditor: boolean;
  /** Another number means another design. Work that takes a while compares it before it writes. */
  _designNumber: number;
};

export const NO_MOCKUPS = {
  mockupPreviewUrls: {},
  productRenderUrls: {},
  _mockupRenderSig: null,
  _sideRenderSigs: {},
} satisfies Partial<DesignDocument>;

export const NO_PRODUCT = {
  createdProductId: null,
  generatedProductSignature: null,
} satisfies Partial<DesignDocument>;

const NO_HISTORY = { _history: [], _historyIndex: -1 } satisfies Partial<DesignDocument>;

/** No picture has been placed yet. */
const NOTHING_PLACED = {
  patternTransform: DEFAULT_PATTERN_TRANSFORM,
  flipX: false,
  flipY: false,
  ...NO_HISTORY,
  _sideData: {},
} satisfies Partial<DesignDocument>;

export const EMPTY_DESIGN: Omit<DesignDocument, '_designNumber'> = {
  currentStep: 'editor',
  selectedCategory: 'tshirt',
  sourceType: 'album',
  originalImageUri: null,
  segmentationSourceUri: null,
  isPreparingImage: false,
  _prepareRequestId: 0,
  bgRemovalResults: [],
  selectedBgResultId: null,
  processedImageUri: null,
  activeTemplateSlug: null,
  activeColor: null,
  activeSide: 'front',
  selectedComboKey: null,
  ...NOTHING_PLACED,
  instancesBySide: { front: [], back: [] },
  selectedInstanceId: null,
  isPatternSelected: false,
  ...NO_MOCKUPS,
  _previewRequestId: 0,
  selectedProductColors: [],
  productTitle: '',
  generationStatus: 'idle',
  ...NO_PRODUCT,
  error: null,
  _categoryData: {},
  _canvasLayout: null,
  _canvasLayouts: {},
  _activeDraftId: null,
  _activeDraftName: null,
  _isDirty: false,
  _pendingDraftRestore: null,
  _draftThumbnailUri: null,
  _hasEnteredEditor: false,
};

/** Selects a picture, or nothing, and takes over where it is. */
export const selected = (instance: DesignInstance | undefined) => ({
  selectedInstanceId: instance?.id ?? null,
  isPatternSelected: instance !== undefined,
  ...(instance && {
    patternTransform: transformOf(instance),
    flipX: instance.flipX,
    flipY: instance.flipY,
  }),
});

/** What the screen holds of the selected picture, written into its entry. */
export function commitLiveTransform(design: DesignDocument): InstancesBySide {
  const { activeSide, instancesBySide, selectedInstanceId, patternTransform, flipX, flipY } =
    design;
  const instances = instancesBySide[activeSide];
  if (!instances.some(({ id }) => id === selectedInstanceId)) return instancesBySide;
  return {
    ...instancesBySide,
    [activeSide]: instances.map((instance) =>
      instance.id === selectedInstanceId
        ? { ...instance, ...patternTransform, flipX, flipY }
        : instance,
    ),
  };
}

type Change = Partial<DesignDocument>;

/** Puts one picture onto both sides. */
export function seedSingleImage(
  { activeSide, instancesBySide }: DesignDocument,
  uri: string | null,
  sourceAssetId?: string,
): Change {
  if (!uri) {
    return {
      instancesBySide: { front: [], back: [] },
      ...selected(undefined),
      mockupPreviewUrls: {},
      ...NOTHING_PLACED,
    };
  }
  const isUnchanged = SIDES.every((side) => {
    const [first, ...others] = instancesBySide[side];
    return first?.imageUri === uri && others.length === 0;
  });
  const only = (side: Side): DesignInstance => {
    const first = instancesBySide[side][0];
    const productArtwork = createProductArtwork(uri, sourceAssetId);
    if (!first) return newInstance(productArtwork);
    if (first.imageUri !== uri) return { id: first.id, imageUri: uri, productArtwork, ...UNPLACED };
    return !sourceAssetId || first.productArtwork.sourceAssetId === sourceAssetId
      ? first
      : { ...first, productArtwork: { ...first.productArtwork, sourceAssetId } };
  };
  const next: InstancesBySide = { front: [only('front')], back: [only('back')] };
  return {
    instancesBySide: next,
    mockupPreviewUrls: {},
    ...(!isUnchanged && NOTHING_PLACED),
    ...selected(next[activeSide][0]),
  };
}

/** The side shown holds this picture alone. */
export function setSideProductArtwork(
  design: DesignDocument,
  uri: string,
  sourceAssetId?: string,
): Change {
  const instance = newInstance(createProductArtwork(uri, sourceAssetId));
  return {
    instancesBySide: { ...design.instancesBySide, [design.activeSide]: [instance] },
    originalImageUri: uri,
    processedImageUri: uri,
    ...selected(instance),
    ...NOTHING_PLACED,
    ...NO_MOCKUPS,
    ...NO_PRODUCT,
    _isDirty: true,
  };
}

/** A further picture, on top of those of the side shown. */
export function addProductArtworkLayer(
  design: DesignDocument,
  uri: string,
  sourceAssetId?: string,
): Change {
  const { activeSide } = design;
  const committed = commitLiveTransform(design);
  const instance = newInstance(createProductArtwork(uri, sourceAssetId));
  return {
    instancesBySide: { ...committed, [activeSide]: [...committed[activeSide], instance] },
    ...selected(instance),
    ...NO_MOCKUPS,
    ...NO_PRODUCT,
    _isDirty: true,
  };
}

export function updateInstance(
  { instancesBySide, patternTransform, flipX, flipY, selectedInstanceId }: DesignDocument,
  id: string,
  change: Partial<Omit<DesignInstance, 'id'>>,
): Change {
  const live = { ...patternTransform, flipX, flipY, ...change };
  return {
    instancesBySide: mapInstances(instancesBySide, (instance) =>
      instance.id === id ? { ...instance, ...change } : instance,
    ),
    ...(id === selectedInstanceId && {
      patternTransform: transformOf(live),
      flipX: live.flipX,
      flipY: live.flipY,
    }),
    ...NO_MOCKUPS,
    _isDirty: true,
  };
}

export function removeInstance(design: DesignDocument, id: string): Change {
  const { activeSide, instancesBySide, selectedInstanceId, _sideData } = design;
  const side = SIDES.find((each) => instancesBySide[each].some((instance) => instance.id === id));
  if (!side) return {};
  const index = instancesBySide[side].findIndex((instance) => instance.id === id);
  const left = instancesBySide[side].filter((instance) => instance.id !== id);
  return {
    instancesBySide: { ...instancesBySide, [side]: left },
    // The one that lay above takes over, or else the one below.
    ...(id === selectedInstanceId && selected(left[index] ?? left[index - 1])),
    ...(left.length === 0 && {
      ...(side === activeSide && NOTHING_PLACED),
      _sideData: { ..._sideData, [side]: undefined },
    }),
    ...NO_MOCKUPS,
    ...NO_PRODUCT,
    _isDirty: true,
  };
}

export function selectInstance(design: DesignDocument, id: string | null): Change {
  const instancesBySide = commitLiveTransform(design);
  const found = instancesBySide[design.activeSide].find((instance) => instance.id === id);
  if (found && id === design.selectedInstanceId) return { instancesBySide };
  return {
    instancesBySide,
    ...selected(found),
  };
}

/** The pixel size of an artwork's first picture, noted wherever that picture is used. */
export function setArtworkBox(
  { instancesBySide }: DesignDocument,
  originUri: string,
  { width, height }: PictureSize,
): Change {
  return {
    instancesBySide: mapInstances(instancesBySide, (instance) => {
      const { productArtwork } = instance;
      return productArtwork.originUri !== originUri || productArtwork.box
        ? instance
        : { ...instance, productArtwork: { ...productArtwork, box: { width, height } } };
    }),
  };
}

/** The pixel size of what the canvas draws of a picture: its frame and ready places go by the shape. */
export function setDrawnSize(
  { instancesBySide }: DesignDocument,
  id: string,
  { width, height }: PictureSize,
): Change {
  return {
    instancesBySide: mapInstances(instancesBySide, (instance) => {
      const { productArtwork } = instance;
      const { box, drawnSize = box } = productArtwork;
      const isKnown = drawnSize?.width === width && drawnSize.height === height;
      return instance.id !== id || isKnown
        ? instance
        : { ...instance, productArtwork: { ...productArtwork, drawnSize: { width, height } } };
    }),
  };
}

/** Changes nothing that is seen, so the finished previews and product pictures stay valid. */
export function setArtworkAsset(
  { instancesBySide }: DesignDocument,
  id: string,
  sourceAssetId: string,
): Change {
  return {
    instancesBySide: mapInstances(instancesBySide, (instance) =>
      instance.id === id
        ? {
            ...instance,
            productArtwork: { ...instance.productArtwork, sourceAssetId },
          }
        : instance,
    ),
  };
}

/** Lists in which nothing changes stay the same objects, or their views would render again. */
function mapInstances(
  instancesBySide: InstancesBySide,
  change: (instance: DesignInstance) => DesignInstance,
): InstancesBySide {
  const next = {
    front: mapKept(instancesBySide.front, change),
    back: mapKept(instancesBySide.back, change),
  };
  return SIDES.every((side) => next[side] === instancesBySide[side]) ? instancesBySide : next;
}
