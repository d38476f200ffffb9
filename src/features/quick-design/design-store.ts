import { create } from 'zustand';

import { queryClient } from '@/lib/query-client';
import { holdRestart } from '@/lib/restart-hold';

import {
  createProductArtwork,
  type PictureSize,
  type ProductArtwork,
  selectedProductArtworkUri,
} from './artwork';
import {
  addProductArtworkLayer,
  type BgRemovalResult,
  commitLiveTransform,
  type DesignDocument,
  EMPTY_DESIGN,
  type GenerationStatus,
  removeInstance,
  seedSingleImage,
  selectInstance,
  setArtworkAsset,
  setArtworkBox,
  setDrawnSize,
  setSideProductArtwork,
  updateInstance,
} from './design-document';
import {
  goThroughHistory,
  pushHistory,
  setActiveSide,
  switchProductTemplate,
} from './design-history';
import type { CanvasLayout, DesignInstance, PatternTransform } from './design-instance';
import { fromDraft, toDraft } from './drafts/design-draft';
import { getDraftList, loadDraft, MAX_DRAFTS, saveDraft } from './drafts/draft-storage';
import { areaOfSide, setCanvasLayout, settleSide } from './side-placement';
import { type Side, SIDES } from './sides';
import { designKeys } from './templates/queries';
import type { ProductTemplate } from './templates/schema';
import { cleanupTempFiles } from './temporary-files';

export type SaveOptions = {
  isProvisional?: boolean;
  /** The user has not asked for it. */
  isAutomatic?: boolean;
};

type Actions = {
  setStep: (step: DesignDocument['currentStep']) => void;
  setSelectedCategory: (slug: string) => void;
  setSourceType: (type: DesignDocument['sourceType']) => void;
  setSegmentationSource: (uri: string | null) => void;
  /** The next four put one picture onto both sides. */
  setOriginalImage: (uri: string | null) => void;
  setOriginalProductArtwork: (uri: string, sourceAssetId?: string) => void;
  setProcessedImage: (uri: string | null) => void;
  selectBgResult: (id: string) => void;
  setBgRemovalResults: (results: BgRemovalResult[]) => void;
  setPreparingImage: (isPreparing: boolean) => void;

  /** Makes a picture the only one of the side shown. */
  setSideProductArtwork: (uri: string, sourceAssetId?: string) => void;
  /** Adds a picture on top of the side shown. */
  addProductArtworkLayer: (uri: string, sourceAssetId?: string) => void;
  /** Gives the selected picture, or else the topmost, an artwork of its own anew. */
  replaceSelectedProductArtwork: (uri: string, sourceAssetId?: string) => void;
  setInstanceProductArtwork: (id: string, artwork: ProductArtwork) => void;
  /** Notes the pixel size of a source, as soon as somebody has decoded it. */
  setArtworkBox: (originUri: string, size: PictureSize) => void;
  /** Notes that of the picture that the canvas draws, which may be another variant. */
  setDrawnSize: (id: string, size: PictureSize) => void;
  /** Notes where the source of a picture is in the user's library. */
  setArtworkAsset: (id: string, sourceAssetId: string) => void;
  updateInstance: (id: string, change: Partial<Omit<DesignInstance, 'id'>>) => void;
  removeInstance: (id: string) => void;
  selectInstance: (id: string | null) => void;
  setPatternSelected: (isSelected: boolean) => void;
  updatePatternTransform: (transform: Partial<PatternTransform>) => void;
  toggleFlipX: () => void;
  toggleFlipY: () => void;

  setActiveTemplate: (slug: string) => void;
  setActiveColor: (color: string | null) => void;
  setSelectedCombo: (key: string, surfaces: Side[]) => void;
  setActiveSide: (side: Side) => void;
  switchProductTemplate: (slug: string) => void;
  /** With the photo's address, placements follow when the same photo lies in another way. */
  setCanvasLayout: (layout: CanvasLayout, photoUrl?: string) => void;
  /** Before a side is drawn or saved: gives all its pictures their place. */
  settleSide: (side: Side, leaveAlone?: ReadonlySet<string>) => void;

  pushHistory: (options?: { markDirty?: boolean }) => void;
  undo: () => void;
  redo: () => void;

  setMockupPreview: (sourceId: string, uri: string) => void;
  setMockupPreviews: (uris: Record<string, string>) => void;
  setProductRender: (sourceId: string, uri: string) => void;
  clearProductRenders: () => void;
  /** Drops the pictures of an earlier design, and notes the one that the next are made from. */
  invalidateMockups: (signature: string, bySide?: DesignDocument['_sideRenderSigs']) => void;
  requestPreview: () => void;

  toggleProductColor: (color: string) => void;
  setSelectedProductColors: (colors: string[]) => void;
  setProductTitle: (title: string) => void;
  setGenerationStatus: (status: GenerationStatus) => void;
  setGeneratedProduct: (id: string, signature: string) => void;
  setError: (message: string | null) => void;

  /**
   * Gives the draft's id, or "" while the canvas has not measured the product. After a provisional
   * one, the edits still count as unsaved.
   */
  saveDraft: (name: string, options?: SaveOptions) => string;
  /** False, with the design as it was, when there is no such draft. */
  restoreFromDraft: (id: string) => boolean;
  reset: () => void;
};

export type DesignState = DesignDocument & Actions;

/** The design that is open. Drafts keep it; by itself it ends with the app. */
export const useDesignStore = create<DesignState>()((set, get) => {
  const flip = (flag: 'flipX' | 'flipY') => {
    set((design) => {
      const live = { [flag]: !design[flag] };
      return { ...live, instancesBySide: commitLiveTransform({ ...design, ...live }) };
    });
    get().pushHistory();
  };

  return {
    ...EMPTY_DESIGN,
    _designNumber: 0,

    setStep: (currentStep) =>
      set((design) => {
        // The canvas is gone once the next step shows.
        const isLeaving = design.currentStep === 'editor' && currentStep !== 'editor';
        const thumbnail = isLeaving && captureCanvasThumbnail();
        return {
          currentStep,
          ...(thumbnail && { _draftThumbnailUri: thumbnail }),
          ...(currentStep === 'editor' && { _hasEnteredEditor: true }),
        };
      }),
    setSelectedCategory: (selectedCategory) => set({ selectedCategory }),
    setSourceType: (sourceType) => set({ sourceType }),
    setSegmentationSource: (segmentationSourceUri) => set({ segmentationSourceUri }),
    setOriginalImage: (uri) =>
      set((design) => ({
        originalImageUri: uri,
        processedImageUri: uri,
        ...seedSingleImage(design, uri),
      })),
    setOriginalProductArtwork: (uri, sourceAssetId) =>
      set((design) => ({
        originalImageUri: uri,
        processedImageUri: uri,
        ...seedSingleImage(design, uri, sourceAssetId),
      })),
    setProcessedImage: (uri) =>
      set((design) => ({ processedImageUri: uri, ...seedSingleImage(design, uri) })),
    selectBgResult: (id) =>
      set((design) => {
        const result = design.bgRemovalResults.find((each) => each.id === id);
        const uri = result ? result.imageUri : design.originalImageUri;
        return {
          selectedBgResultId: id,
          processedImageUri: uri,
          ...seedSingleImage(design, uri),
        };
      }),
    setBgRemovalResults: (bgRemovalResults) => set({ bgRemovalResults }),
    setPreparingImage: (isPreparingImage) =>
      set(({ _prepareRequestId }) => ({
        isPreparingImage,
        _prepareRequestId: _prepareRequestId + Number(isPreparingImage),
      })),

    setSideProductArtwork: (uri, sourceAssetId) =>
      set((design) => setSideProductArtwork(design, uri, sourceAssetId)),
    addProductArtworkLayer: (uri, sourceAssetId) =>
      set((design) => addProductArtworkLayer(design, uri, sourceAssetId)),
    replaceSelectedProductArtwork: (uri, sourceAssetId) => {
      const target = selectedOrTopmost(get());
      if (!target) return get().setSideProductArtwork(uri, sourceAssetId);
      get().setInstanceProductArtwork(target.id, createProductArtwork(uri, sourceAssetId));
      get().selectInstance(target.id);
    },
    setInstanceProductArtwork: (id, productArtwork) => {
      const imageUri = selectedProductArtworkUri(productArtwork);
      get().updateInstance(id, { productArtwork, imageUri });
    },
    setArtworkBox: (originUri, size) => set((design) => setArtworkBox(design, originUri, size)),
    setDrawnSize: (id, size) => set((design) => setDrawnSize(design, id, size)),
    setArtworkAsset: (id, assetId) => set((design) => setArtworkAsset(design, id, assetId)),
    updateInstance: (id, change) => set((design) => updateInstance(design, id, change)),
    removeInstance: (id) => set((design) => removeInstance(design, id)),
    selectInstance: (id) => set((design) => selectInstance(design, id)),
    setPatternSelected: (isSelected) =>
      get().selectInstance((isSelected && selectedOrTopmost(get())?.id) || null),
    updatePatternTransform: (transform) =>
      set((design) => {
        const patternTransform = { ...design.patternTransform, ...transform };
        const instancesBySide = commitLiveTransform({ ...design, patternTransform });
        return { patternTransform, instancesBySide };
      }),
    toggleFlipX: () => flip('flipX'),
    toggleFlipY: () => flip('flipY'),

    setActiveTemplate: (activeTemplateSlug) => set({ activeTemplateSlug }),
    setActiveColor: (activeColor) => set({ activeColor }),
    setSelectedCombo: (selectedComboKey, surfaces) => {
      set({ selectedComboKey, _isDirty: true });
      const [first] = surfaces;
      if (first && !surfaces.includes(get().activeSide)) get().setActiveSide(first);
    },
    setActiveSide: (side) => set((design) => setActiveSide(design, side)),
    switchProductTemplate: (slug) => set((design) => switchProductTemplate(design, slug)),
    setCanvasLayout: (layout, photoUrl) =>
      set((design) => setCanvasLayout(design, layout, photoUrl)),
    settleSide: (side, leaveAlone) =>
      set((design) => {
        const area = areaOfSide(design, cachedTemplate(design), side);
        return area ? settleSide(design, side, area, leaveAlone) : {};
      }),

    pushHistory: ({ markDirty } = {}) => set((design) => pushHistory(design, markDirty)),
    undo: () => set((design) => goThroughHistory(design, -1)),
    redo: () => set((design) => goThroughHistory(design, 1)),

    setMockupPreview: (sourceId, uri) => get().setMockupPreviews({ [sourceId]: uri }),
    setMockupPreviews: (uris) =>
      set(({ mockupPreviewUrls }) => ({ mockupPreviewUrls: { ...mockupPreviewUrls, ...uris } })),
    setProductRender: (sourceId, uri) =>
      set(({ productRenderUrls }) => ({
        productRenderUrls: { ...productRenderUrls, [sourceId]: uri },
      })),
    clearProductRenders: () => set({ productRenderUrls: {} }),
    invalidateMockups: (_mockupRenderSig, _sideRenderSigs = {}) =>
      set({
        mockupPreviewUrls: {},
        productRenderUrls: {},
        _mockupRenderSig,
        _sideRenderSigs,
      }),
    requestPreview: () =>
      set(({ _previewRequestId }) => ({
        mockupPreviewUrls: {},
        _previewRequestId: _previewRequestId + 1,
      })),

    toggleProductColor: (color) =>
      set(({ selectedProductColors: colors }) => ({
        selectedProductColors: colors.includes(color)
          ? colors.filter((each) => each !== color)
          : [...colors, color],
        _isDirty: true,
      })),
    setSelectedProductColors: (selectedProductColors) =>
      set({ selectedProductColors, _isDirty: true }),
    setProductTitle: (productTitle) => set({ productTitle, _isDirty: true }),
    setGenerationStatus: (generationStatus) => set({ generationStatus }),
    setGeneratedProduct: (createdProductId, generatedProductSignature) =>
      set({ createdProductId, generatedProductSignature }),
    setError: (error) => set({ error }),

    saveDraft: (name, { isProvisional = false, isAutomatic = isProvisional } = {}) => {
      SIDES.forEach((side) => get().settleSide(side));
      const design = { ...get(), instancesBySide: commitLiveTransform(get()) };
      const template = cachedTemplate(design);
      const data = toDraft(design, {
        front: areaOfSide(design, template, 'front'),
        back: areaOfSide(design, template, 'back'),
      });
      if (!data) return '';
      const thumbnail =
        (design.currentStep === 'editor' && captureCanvasThumbnail()) || design._draftThumbnailUri;
      const id = saveDraft(
        data,
        {
          name,
          category: design.selectedCategory,
          thumbnailUri: thumbnail || design.processedImageUri || '',
          isAutomatic,
        },
        design._activeDraftId,
        isProvisional ? MAX_DRAFTS + 1 : MAX_DRAFTS,
      );
      set({
        instancesBySide: design.instancesBySide,
        _activeDraftId: id,
        ...(!isProvisional && { _activeDraftName: name, _isDirty: false }),
        _draftThumbnailUri: thumbnail,
      });
      return id;
    },
    restoreFromDraft: (id) => {
      const draft = loadDraft(id);
      if (!draft) return false;
      set(({ _designNumber }) => ({
        ...EMPTY_DESIGN,
        ...fromDraft(draft),
        _activeDraftId: id,
        _activeDraftName: getDraftList().find((entry) => entry.id === id)?.name ?? null,
        _designNumber: _designNumber + 1,
      }));
      return true;
    },
    reset: () => {
      cleanupTempFiles();
      set(({ _designNumber }) => ({ ...EMPTY_DESIGN, _designNumber: _designNumber + 1 }));
    },
  };
});

const selectedOrTopmost = ({ instancesBySide, activeSide, selectedInstanceId }: DesignDocument) =>
  instancesBySide[activeSide].find(({ id }) => id === selectedInstanceId) ??
  instancesBySide[activeSide].at(-1);

/** The product as the editor has loaded it. Nothing is fetched. */
const cachedTemplate = ({ selectedCategory }: DesignDocument) =>
  queryClient.getQueryData<ProductTemplate>(designKeys.template(selectedCategory));

let captureThumbnail: (() => string | null) | null = null;

/** The canvas offers a small picture of itself for drafts, and takes the offer back when it goes. */
export function registerCanvasThumbnailCapture(capture: (() => string | null) | null): void {
  captureThumbnail = capture;
}

export function captureCanvasThumbnail(): string | null {
  try {
    return captureThumbnail?.() || null;
  } catch {
    return null;
  }
}

// An update must not restart the app over edits that no draft holds.
let endHold: (() => void) | null = null;
useDesignStore.subscribe(({ _isDirty }) => {
  if (_isDirty && !endHold) endHold = holdRestart();
  if (!_isDirty) {
    endHold?.();
    endHold = null;
  }
});
