import { mapKept } from '@/lib/map-kept';

import type { DesignDocument } from './design-document';
import {
  type CanvasLayout,
  type DesignInstance,
  type Placement,
  transformOf,
} from './design-instance';
import {
  denormalizeTransform,
  getPrintAreaConfig,
  moveToLayout,
  normalizeTransform,
  type PrintAreaRect,
  resolvePendingDefaultTransforms,
  scalePrintArea,
} from './geometry';
import { type Side } from './sides';
import type { PrintAreaConfig, ProductTemplate } from './templates/schema';

type Change = Partial<DesignDocument>;

/**
 * The layout that the placements of a side count in. The photos of two sides may differ in size, so
 * only a side that was never shown takes over that of the other.
 */
export const layoutOfSide = (
  { _canvasLayouts, _canvasLayout }: Pick<DesignDocument, '_canvasLayouts' | '_canvasLayout'>,
  side: Side,
): CanvasLayout | null => _canvasLayouts[side] ?? _canvasLayout;

export type SideArea = { config: PrintAreaConfig; layout: CanvasLayout; rect: PrintAreaRect };

/** Where a side is printed, or null while that cannot be told. */
export function areaOfSide(
  design: DesignDocument,
  template: ProductTemplate | undefined,
  side: Side,
): SideArea | null {
  const layout = layoutOfSide(design, side);
  if (!layout || !template?.canvasConfig) return null;
  const config = getPrintAreaConfig(template.canvasConfig, side, design.activeColor);
  if (!config) return null;
  const rect = scalePrintArea(config, layout.scaleRatio, layout.offsetX, layout.offsetY);
  return rect.width > 0 && rect.height > 0 ? { config, layout, rect } : null;
}

/**
 * A side for its print, of which there is one for all colours. The colour on the canvas may have its
 * print area elsewhere, in which case the pictures move along to the usual one. Null without an area.
 */
export function sideForPrint(
  design: DesignDocument,
  template: ProductTemplate,
  side: Side,
): { area: SideArea; instances: DesignInstance[] } | null {
  const instances = design.instancesBySide[side];
  const shown = areaOfSide(design, template, side);
  const area = areaOfSide({ ...design, activeColor: null }, template, side);
  if (!shown || !area) return null;
  if (shown.config === area.config) return { area, instances };
  const move = (instance: DesignInstance): DesignInstance => ({
    ...instance,
    ...denormalizeTransform(normalizeTransform(instance, shown.rect), area.rect),
  });
  return { area, instances: instances.map(move) };
}

/**
 * The canvas tells how it shows the photo of its side. When the same photo lies there in another
 * way, as in a split screen, all that is remembered of the side moves along with it.
 */
export function setCanvasLayout(
  design: DesignDocument,
  layout: CanvasLayout,
  photoUrl?: string,
): Change {
  const { activeSide, instancesBySide, patternTransform, _canvasLayouts } = design;
  const from = _canvasLayouts[activeSide];
  const next = {
    _canvasLayout: layout,
    _canvasLayouts: { ..._canvasLayouts, [activeSide]: { ...layout, photoUrl } },
  };
  const isSamePhoto = photoUrl !== undefined && photoUrl === (from?.photoUrl ?? photoUrl);
  if (!from || !isSamePhoto || isSameLayout(from, layout)) return next;
  const move = <Item extends Placement>(item: Item): Item => ({
    ...item,
    ...moveToLayout(transformOf(item), from, layout),
  });
  return {
    ...next,
    instancesBySide: { ...instancesBySide, [activeSide]: instancesBySide[activeSide].map(move) },
    patternTransform: moveToLayout(patternTransform, from, layout),
    _history: design._history.map(move),
  };
}

const isSameLayout = (one: CanvasLayout, other: CanvasLayout) =>
  one.scaleRatio === other.scaleRatio &&
  one.offsetX === other.offsetX &&
  one.offsetY === other.offsetY;

/**
 * Gives every picture of a side its place: that from the draft, or else the usual one. It needs no
 * canvas, so a side that was never shown can be drawn and saved as well. A picture of unknown size
 * goes on waiting, and one of `leaveAlone` does so for its first place.
 */
export function settleSide(
  design: DesignDocument,
  side: Side,
  { config, layout, rect }: SideArea,
  leaveAlone?: ReadonlySet<string>,
): Change {
  const { instancesBySide, selectedInstanceId, _pendingDraftRestore, _canvasLayouts } = design;
  const waiting = _pendingDraftRestore?.[side] ?? [];
  const restored = mapKept(instancesBySide[side], (instance) => {
    const place = waiting.find(({ id }) => id === instance.id)?.normalizedTransform;
    return place && place.relScale > 0
      ? { ...instance, ...denormalizeTransform(place, rect) }
      : instance;
  });
  const instances = resolvePendingDefaultTransforms(restored, config, layout, leaveAlone);
  const isChanged = instances !== instancesBySide[side];
  if (!isChanged && waiting.length === 0) return {};

  const stillWaiting = _pendingDraftRestore && { ..._pendingDraftRestore, [side]: [] };
  const hasWaiting = stillWaiting && stillWaiting.front.length + stillWaiting.back.length > 0;
  const chosen = instances.find(({ id }) => id === selectedInstanceId);
  return {
    ...(isChanged && {
      instancesBySide: { ...instancesBySide, [side]: instances },
      _canvasLayouts: { ..._canvasLayouts, [side]: _canvasLayouts[side] ?? layout },
    }),
    ...(isChanged && chosen && { patternTransform: transformOf(chosen) }),
    _pendingDraftRestore: hasWaiting ? stillWaiting : null,
  };
}
