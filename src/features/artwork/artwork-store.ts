import { create } from 'zustand';

import { emptyWithOwner } from '@/data/unfinished-work';
import type { CreationSource } from '@/features/creation/creation-source';
import type { ImageSegmentMode } from '@/features/creation/image-segment';
import { step } from '@/features/quick-design/undo-list';

import {
  type ArtworkCutout,
  type ArtworkDocument,
  type ArtworkGenerationJob,
  type ArtworkImageVariant,
  type ArtworkLayer,
  type ArtworkRatio,
  type ArtworkTemplateChoice,
  createLayer,
  documentOf,
  type EditedArtwork,
  imageOf,
  imagesOf,
  isPositive,
  newSource,
  nextNumber,
  withHistory,
  withLayer,
  withLayerMoved,
  withoutLayer,
  withRatio,
} from './document';

type State = EditedArtwork & {
  /** Tells what the document was begun with. */
  sourceKey: string | null;
  draftsByReference: Record<string, ArtworkDocument>;
  /** What is being made for layers of this document. */
  templateGenerations: ArtworkGenerationJob[];
  /** The finished picture is being drawn. */
  exporting: boolean;
  /** The layer whose cut-out is being made, and which of the two. */
  segmentingLayerId: string | null;
  segmentingMode: ImageSegmentMode | null;
};

type Start = {
  source: CreationSource;
  draftReference?: string;
  defaultAspectRatio?: number;
  name?: string;
};
type Cutout = { kind: ArtworkCutout; uri: string; inputUri?: string };
type Result = { template: ArtworkTemplateChoice; uri: string; inputUri?: string };

type Actions = {
  /** Does nothing while a document with this very beginning is open. */
  start: (start: Start) => void;
  startEmptySession: (defaultAspectRatio?: number, mode?: string) => void;
  addLayer: (source: string | CreationSource, name?: string) => string;
  updateLayer: (layerId: string, patch: Partial<ArtworkLayer>) => void;
  applyLayerPatches: (patches: Record<string, Partial<ArtworkLayer>>) => void;
  /**
   * Where something took a while, the layer may be gone by now, or have another image: with
   * `expectedSourceUri` given, the following are then refused, and give false.
   */
  replaceLayerSource: (layerId: string, uri: string, expectedSourceUri?: string) => boolean;
  setLayerSourceAssetId: (layerId: string, id: string, expectedSourceUri?: string) => boolean;
  setLayerTemplateResult: (layerId: string, result: Result, expectedSourceUri?: string) => boolean;
  setLayerCutout: (layerId: string, cutout: Cutout, expectedSourceUri?: string) => boolean;
  /** False when the layer is gone or has another first image. */
  setTemplateGeneration: (generation: ArtworkGenerationJob) => boolean;
  clearTemplateGeneration: (taskId: string) => void;
  /** Without a template, the first image. */
  selectLayerTemplateResult: (layerId: string, templateId?: string) => boolean;
  selectLayerImage: (layerId: string, variant: ArtworkImageVariant) => void;
  selectLayerUri: (layerId: string, uri: string) => boolean;
  selectLayer: (layerId: string | null) => void;
  removeLayer: (layerId: string) => void;
  reorderLayer: (layerId: string, offset: number) => void;
  setRatio: (ratio: ArtworkRatio) => void;
  undo: () => void;
  redo: () => void;
  setExporting: (exporting: boolean) => void;
  setSegmentingLayer: (layerId: string | null, mode?: ImageSegmentMode) => void;
  /** Gives the reference under which the document can be begun again. */
  saveDraft: (reference?: string) => string;
  reset: () => void;
};

const EMPTY: Omit<State, 'draftsByReference'> = {
  ratio: 'default',
  defaultAspectRatio: 1,
  layers: [],
  selectedLayerId: null,
  history: [],
  historyIndex: -1,
  sourceKey: null,
  templateGenerations: [],
  exporting: false,
  segmentingLayerId: null,
  segmentingMode: null,
};

/** Whether the document still has the layer that something is being made for. */
const isAwaited = (
  { layers }: ArtworkDocument,
  { targetLayerId, targetSourceUri }: ArtworkGenerationJob,
) => layers.some(({ id, sourceUri }) => id === targetLayerId && sourceUri === targetSourceUri);

/** The stored name of a new layer, in every language. */
const layerName = (number: number) => `图层 ${number}`;

/**
 * The artwork that is being made. It lives as long as the app runs, so that one can leave the editor
 * and come back to it.
 */
export const useArtworkEditorStore = create<State & Actions>()((set, get) => {
  const edit = (change: (document: ArtworkDocument) => ArtworkDocument) =>
    set((state) => withHistory(state, change(documentOf(state))));

  /** The layer as it is now, unless it is gone or has another source than the caller knows. */
  const find = (layerId: string, expectedSourceUri?: string) =>
    get().layers.find(
      ({ id, sourceUri }) =>
        id === layerId && (!expectedSourceUri || sourceUri === expectedSourceUri),
    );

  /** False when there is no such layer any more. */
  function patch(
    layerId: string,
    expectedSourceUri: string | undefined,
    change: (layer: ArtworkLayer) => Partial<ArtworkLayer>,
  ): boolean {
    const layer = find(layerId, expectedSourceUri);
    if (layer) edit((document) => withLayer(document, layerId, change(layer)));
    return layer !== undefined;
  }

  const travel = (by: -1 | 1) =>
    set(({ history, historyIndex }) => {
      const reached = step({ entries: history, index: historyIndex }, by);
      return reached ? { ...reached.entry, historyIndex: reached.index } : {};
    });

  return {
    ...EMPTY,
    draftsByReference: {},

    start({ source, draftReference, defaultAspectRatio, name = layerName(1) }) {
      const aspect = isPositive(defaultAspectRatio) ? defaultAspectRatio : 1;
      const { uri, contentType = '', userAsset } = source;
      const sourceKey = [uri, contentType, userAsset?.assetId ?? '', draftReference ?? '', aspect];
      const key = sourceKey.join('\n');
      const { sourceKey: open, layers, draftsByReference, templateGenerations } = get();
      if (key === open && layers.length > 0) return;
      const draft =
        draftReference !== undefined && Object.hasOwn(draftsByReference, draftReference)
          ? draftsByReference[draftReference]
          : undefined;
      const layer = draft ? null : createLayer(source, name);
      const document = draft ?? {
        ratio: 'default' as const,
        defaultAspectRatio: aspect,
        layers: layer ? [layer] : [],
        selectedLayerId: layer?.id ?? null,
      };
      set({
        ...EMPTY,
        ...document,
        history: [document],
        historyIndex: 0,
        sourceKey: key,
        templateGenerations: templateGenerations.filter((each) => isAwaited(document, each)),
      });
    },
    startEmptySession(defaultAspectRatio, mode = 'standalone') {
      const aspect = isPositive(defaultAspectRatio) ? defaultAspectRatio : 1;
      const sourceKey = ['empty', mode, aspect].join('\n');
      if (sourceKey === get().sourceKey) return;
      set({ ...EMPTY, defaultAspectRatio: aspect, sourceKey });
    },

    addLayer(source, name = layerName(get().layers.length + 1)) {
      const layer = createLayer(source, name);
      edit((document) => ({
        ...document,
        layers: [...document.layers, layer],
        selectedLayerId: layer.id,
      }));
      return layer.id;
    },
    updateLayer: (layerId, changes) => edit((document) => withLayer(document, layerId, changes)),
    applyLayerPatches: (patches) =>
      edit((document) => ({
        ...document,
        layers: document.layers.map((layer) =>
          Object.hasOwn(patches, layer.id) ? { ...layer, ...patches[layer.id] } : layer,
        ),
      })),
    replaceLayerSource: (layerId, uri, expected) => patch(layerId, expected, () => newSource(uri)),
    setLayerTemplateResult: (layerId, { template, uri, inputUri }, expected) =>
      patch(layerId, expected, ({ templateResults, sourceUri }) => ({
        templateResults: [
          ...templateResults.filter(({ templateId }) => templateId !== template.id),
          { templateId: template.id, template, inputUri: inputUri ?? sourceUri, uri },
        ],
        uri,
      })),
    setLayerCutout: (layerId, { kind, uri, inputUri }, expected) =>
      patch(layerId, expected, ({ sourceUri }) => ({
        [`${kind}Uri`]: uri,
        [`${kind}InputUri`]: inputUri ?? sourceUri,
        uri,
      })),

    setLayerSourceAssetId(layerId, sourceAssetId, expected) {
      const layer = find(layerId, expected);
      if (!layer) return false;
      // Also in the states for undo, or going back would upload the same image once more.
      const note = <Document extends ArtworkDocument>(document: Document): Document => ({
        ...document,
        layers: document.layers.map((each) =>
          each.id === layerId && each.sourceUri === layer.sourceUri
            ? { ...each, sourceAssetId }
            : each,
        ),
      });
      set((state) => ({
        layers: note(state).layers,
        history: state.history.map(note),
        draftsByReference: Object.fromEntries(
          Object.entries(state.draftsByReference).map(([name, draft]) => [name, note(draft)]),
        ),
      }));
      return true;
    },

    setTemplateGeneration(generation) {
      if (!isAwaited(get(), generation)) return false;
      get().clearTemplateGeneration(generation.taskId);
      set(({ templateGenerations }) => ({
        templateGenerations: [...templateGenerations, generation],
      }));
      return true;
    },
    clearTemplateGeneration: (taskId) =>
      set(({ templateGenerations }) => ({
        templateGenerations: templateGenerations.filter((each) => each.taskId !== taskId),
      })),

    selectLayerTemplateResult(layerId, templateId) {
      const layer = find(layerId);
      const uri = templateId
        ? layer?.templateResults.find((result) => result.templateId === templateId)?.uri
        : layer?.sourceUri;
      return Boolean(uri) && patch(layerId, undefined, () => ({ uri }));
    },
    selectLayerImage: (layerId, variant) =>
      void patch(layerId, undefined, (layer) => ({ uri: imageOf(layer, variant) ?? layer.uri })),
    selectLayerUri(layerId, uri) {
      const layer = find(layerId);
      return (
        Boolean(layer && imagesOf(layer).includes(uri)) &&
        patch(layerId, undefined, () => ({ uri }))
      );
    },

    selectLayer: (selectedLayerId) => set({ selectedLayerId }),
    removeLayer: (layerId) => {
      if (find(layerId)) edit((document) => withoutLayer(document, layerId));
    },
    reorderLayer: (layerId, offset) =>
      set((state) => {
        const moved = withLayerMoved(documentOf(state), layerId, offset);
        return moved ? withHistory(state, moved) : {};
      }),
    setRatio: (ratio) => edit((document) => withRatio(document, ratio)),
    undo: () => travel(-1),
    redo: () => travel(1),
    setExporting: (exporting) => set({ exporting }),
    setSegmentingLayer: (segmentingLayerId, mode) =>
      set({ segmentingLayerId, segmentingMode: (segmentingLayerId && mode) || null }),

    saveDraft(reference = `artwork-draft-${Date.now()}-${nextNumber()}`) {
      set((state) => ({
        draftsByReference: { ...state.draftsByReference, [reference]: documentOf(state) },
      }));
      return reference;
    },
    reset: () => set(EMPTY),
  };
});

emptyWithOwner(() => useArtworkEditorStore.setState({ ...EMPTY, draftsByReference: {} }));
