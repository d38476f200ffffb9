import { createProductArtwork } from '../artwork';
import { type DesignDocument, type PendingDraftRestore, selected } from '../design-document';
import {
  type DesignInstance,
  newInstance,
  nextInstanceId,
  reserveInstanceIds,
  UNPLACED,
} from '../design-instance';
import { isPendingDefaultTransform, normalizeTransform } from '../geometry';
import type { SideArea } from '../side-placement';
import type { DraftData, DraftInstance, DraftSideState } from './draft-schema';
import { otherSide, type Side, SIDES } from '../sides';

const NEVER_PLACED = { relX: 0, relY: 0, relScale: 0, rotation: 0 };

/**
 * A design as a draft keeps it, with each picture placed relative to its print area: the canvas that
 * opens it may have another size. Null while the area of the side shown is unknown.
 */
export function toDraft(
  design: DesignDocument,
  areas: Record<Side, SideArea | null>,
): DraftData | null {
  const { activeSide, _hasEnteredEditor } = design;
  if (_hasEnteredEditor && !areas[activeSide]) return null;
  const instancesOf = (side: Side): DraftInstance[] => {
    const rect = areas[side]?.rect;
    if (!rect) return [];
    return design.instancesBySide[side].map((instance) => ({
      id: instance.id,
      imageUri: instance.imageUri,
      productArtwork: instance.productArtwork,
      normalizedTransform: isPendingDefaultTransform(instance)
        ? NEVER_PLACED
        : normalizeTransform(instance, rect),
      flipX: instance.flipX,
      flipY: instance.flipY,
    }));
  };
  const instancesBySide = _hasEnteredEditor
    ? { front: instancesOf('front'), back: instancesOf('back') }
    : undefined;
  const stateOf = (side: Side): DraftSideState | null => {
    const bottom = instancesBySide?.[side][0];
    if (!bottom) return null;
    const { normalizedTransform, flipX, flipY } = bottom;
    return { normalizedTransform, flipX, flipY };
  };
  return {
    selectedCategory: design.selectedCategory,
    processedImageUri: design.processedImageUri,
    originalImageUri: design.originalImageUri,
    bgRemovalResults: design.bgRemovalResults.map(({ id, imageUri, isOriginal }) => ({
      id,
      imageUri,
      isOriginal,
    })),
    selectedBgResultId: design.selectedBgResultId,
    currentStep: design.currentStep,
    activeSide,
    activeSideState: stateOf(activeSide),
    otherSideState: stateOf(otherSide(activeSide)),
    instancesBySide,
    printComboKey: design.selectedComboKey ?? undefined,
    selectedProductColors: design.selectedProductColors,
    productTitle: design.productTitle,
  };
}

/** What a draft puts into an empty design. Its pictures wait for the canvas to place them. */
export function fromDraft(draft: DraftData): Partial<DesignDocument> {
  const { activeSide, processedImageUri } = draft;
  const pending = pendingOf(draft);
  const hasInstances = SIDES.some((side) => pending[side].length > 0);
  const instancesBySide = {
    front: pending.front.map(toInstance),
    back: pending.back.map(toInstance),
  };
  // A design that has lost all its pictures in the editor stays empty.
  if (!draft.instancesBySide && !hasInstances && processedImageUri) {
    instancesBySide[activeSide] = [newInstance(createProductArtwork(processedImageUri))];
  }
  const only = { id: 'draft', label: '', imageUri: processedImageUri ?? '', isOriginal: true };
  const results = draft.bgRemovalResults.map((result) => ({ ...result, label: '' }));
  const original = draft.originalImageUri ?? processedImageUri;
  return {
    selectedCategory: draft.selectedCategory,
    activeSide,
    instancesBySide,
    ...selected(instancesBySide[activeSide].at(-1)),
    originalImageUri: original,
    segmentationSourceUri: original,
    processedImageUri,
    bgRemovalResults: results.length > 0 || !processedImageUri ? results : [only],
    selectedBgResultId: draft.selectedBgResultId ?? (processedImageUri ? only.id : null),
    selectedComboKey: draft.printComboKey ?? null,
    selectedProductColors: draft.selectedProductColors,
    productTitle: draft.productTitle,
    _hasEnteredEditor: true,
    _pendingDraftRestore: hasInstances ? pending : null,
  };
}

function pendingOf(draft: DraftData): PendingDraftRestore {
  const { instancesBySide, processedImageUri, activeSide } = draft;
  if (instancesBySide) {
    const stored = SIDES.flatMap((side) => instancesBySide[side]);
    reserveInstanceIds(stored.flatMap(({ id }) => id ?? []));
    const withId = (instance: (typeof stored)[number]) => ({
      ...instance,
      id: instance.id ?? nextInstanceId(),
    });
    return { front: instancesBySide.front.map(withId), back: instancesBySide.back.map(withId) };
  }
  const single = (side: Side): DraftInstance[] => {
    const state = side === activeSide ? draft.activeSideState : draft.otherSideState;
    return state && processedImageUri
      ? [{ id: nextInstanceId(), imageUri: processedImageUri, ...state }]
      : [];
  };
  return { front: single('front'), back: single('back') };
}

const toInstance = ({
  id,
  imageUri,
  productArtwork = createProductArtwork(imageUri),
  flipX,
  flipY,
}: DraftInstance): DesignInstance => ({ ...UNPLACED, id, imageUri, productArtwork, flipX, flipY });
