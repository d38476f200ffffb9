import type { ProductArtwork } from './artwork';
import {
  type CategoryState,
  commitLiveTransform,
  type DesignDocument,
  NO_MOCKUPS,
  NO_PRODUCT,
  selected,
  type SideState,
} from './design-document';
import {
  DEFAULT_PATTERN_TRANSFORM,
  type DesignInstance,
  type InstancesBySide,
  newInstance,
  transformOf,
} from './design-instance';
import { type Side, SIDES } from './sides';
import { addEntry, step } from './undo-list';

type Change = Partial<DesignDocument>;

/** Notes where the selected picture is now, as the newest state to come back to. */
export function pushHistory(design: DesignDocument, markDirty = true): Change {
  const { patternTransform, flipX, flipY, _history, _historyIndex } = design;
  const { entries, index } = addEntry(
    { entries: _history, index: _historyIndex },
    { ...patternTransform, flipX, flipY },
  );
  return { _history: entries, _historyIndex: index, ...(markDirty && { _isDirty: true }) };
}

/** History entries name no picture, so they are applied to the one selected now. */
export function goThroughHistory(design: DesignDocument, by: -1 | 1): Change {
  const { _history, _historyIndex } = design;
  const reached = step({ entries: _history, index: _historyIndex }, by);
  if (!reached) return {};
  const { flipX, flipY } = reached.entry;
  const live = { patternTransform: transformOf(reached.entry), flipX, flipY };
  return {
    ...live,
    instancesBySide: commitLiveTransform({ ...design, ...live }),
    _historyIndex: reached.index,
    _isDirty: true,
  };
}

/** How a side is before it has been shown. */
const NEW_SIDE: SideState = {
  patternTransform: DEFAULT_PATTERN_TRANSFORM,
  flipX: false,
  flipY: false,
  history: [],
  historyIndex: -1,
};
/** The same for a product. */
const NEW_CATEGORY: CategoryState = {
  ...NEW_SIDE,
  activeColor: null,
  activeSide: 'front',
  selectedComboKey: null,
  instancesBySide: { front: [], back: [] },
  selectedInstanceId: null,
  sideData: {},
  selectedProductColors: [],
  productTitle: '',
  pendingDraftRestore: null,
  canvasLayouts: {},
};

const sideState = (design: DesignDocument): SideState => ({
  patternTransform: design.patternTransform,
  flipX: design.flipX,
  flipY: design.flipY,
  history: design._history,
  historyIndex: design._historyIndex,
});

/** Turns to the other side, which comes back as it was left, with its topmost picture selected. */
export function setActiveSide(design: DesignDocument, side: Side): Change {
  const { activeSide, _sideData } = design;
  if (side === activeSide) return {};
  const instancesBySide = commitLiveTransform(design);
  const { history, historyIndex, ...placement } = _sideData[side] ?? NEW_SIDE;
  return {
    activeSide: side,
    instancesBySide,
    ...placement,
    ...selected(instancesBySide[side].at(-1)),
    _history: history,
    _historyIndex: historyIndex,
    _sideData: { ..._sideData, [activeSide]: sideState(design) },
  };
}

/** The same pictures on another product, where each takes the place that it last had there. */
export function switchProductTemplate(design: DesignDocument, slug: string): Change {
  const { selectedCategory, activeTemplateSlug, _categoryData } = design;
  if (slug === selectedCategory) {
    return activeTemplateSlug === slug ? {} : { activeTemplateSlug: slug };
  }
  const current = commitLiveTransform(design);
  const remembered = (Object.hasOwn(_categoryData, slug) && _categoryData[slug]) || NEW_CATEGORY;
  const { activeSide, selectedInstanceId, sideData } = remembered;
  const isUnchanged = (side: Side) => showSame(remembered.instancesBySide[side], current[side]);
  const instancesBySide: InstancesBySide = {
    front: placeAgain(current.front, remembered.instancesBySide.front),
    back: placeAgain(current.back, remembered.instancesBySide.back),
  };
  const instances = instancesBySide[activeSide];
  const selection = instances.find(({ id }) => id === selectedInstanceId) ?? instances.at(-1);
  const left: CategoryState = {
    ...sideState(design),
    activeColor: design.activeColor,
    activeSide: design.activeSide,
    selectedComboKey: design.selectedComboKey,
    instancesBySide: current,
    selectedInstanceId: design.selectedInstanceId,
    sideData: design._sideData,
    selectedProductColors: design.selectedProductColors,
    productTitle: design.productTitle,
    pendingDraftRestore: design._pendingDraftRestore,
    canvasLayouts: design._canvasLayouts,
  };
  const keepsHistory = isUnchanged(activeSide);
  return {
    selectedCategory: slug,
    activeTemplateSlug: slug,
    activeColor: remembered.activeColor,
    selectedComboKey: remembered.selectedComboKey,
    activeSide,
    instancesBySide,
    patternTransform: DEFAULT_PATTERN_TRANSFORM,
    flipX: remembered.flipX,
    flipY: remembered.flipY,
    ...selected(selection),
    _history: keepsHistory ? remembered.history : [],
    _historyIndex: keepsHistory ? remembered.historyIndex : -1,
    _sideData: Object.fromEntries(SIDES.filter(isUnchanged).map((side) => [side, sideData[side]])),
    _pendingDraftRestore: SIDES.every(isUnchanged) ? remembered.pendingDraftRestore : null,
    selectedProductColors: remembered.selectedProductColors,
    productTitle: remembered.productTitle,
    _categoryData: { ..._categoryData, [selectedCategory]: left },
    // The canvas has yet to measure the other photo.
    _canvasLayout: null,
    _canvasLayouts: remembered.canvasLayouts,
    ...NO_MOCKUPS,
    ...NO_PRODUCT,
  };
}

const showSame = (one: DesignInstance[], other: DesignInstance[]) =>
  one.length === other.length &&
  one.every(({ imageUri }, index) => imageUri === other[index]?.imageUri);

const ratioOf = ({ box, drawnSize = box }: ProductArtwork): number =>
  drawnSize ? drawnSize.width / drawnSize.height : 1;

type Likeness = (one: DesignInstance, other: DesignInstance) => boolean;
const isSame: Likeness = (one, other) => one.imageUri === other.imageUri;
/** Whole pixels round the proportions off. */
const isMadeOver: Likeness = ({ productArtwork: one }, { productArtwork: other }) =>
  one.originUri === other.originUri && Math.abs(ratioOf(one) / ratioOf(other) - 1) < 0.01;

/**
 * The same picture may lie on a side twice, so each remembered place is given away once, and first to
 * those that nobody has touched. One that was cut out or restyled meanwhile keeps its place. In
 * another shape it would lie there smaller than a new picture does, so it is placed like one.
 */
function placeAgain(current: DesignInstance[], remembered: DesignInstance[]) {
  const places: (DesignInstance | undefined)[] = [];
  for (const isLike of [isSame, isMadeOver]) {
    current.forEach((instance, index) => {
      places[index] ??= [remembered[index], ...remembered].find(
        (place) => place && !places.includes(place) && isLike(place, instance),
      );
    });
  }
  return current.map(({ imageUri, productArtwork }, index) => {
    const place = places[index];
    return place ? { ...place, imageUri, productArtwork } : newInstance(productArtwork, imageUri);
  });
}
