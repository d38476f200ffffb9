/*
 * Where a layer lies, and what it snaps to while a finger moves it. All of it runs on both
 * threads, so nothing here may need a module that the animation thread does not have.
 */

export type Size = { width: number; height: number };
export type ArtworkSnapBounds = {
  centerX: number;
  centerY: number;
  left: number;
  right: number;
  top: number;
  bottom: number;
};
export type ArtworkGuideLine = { position: number; start: number; end: number };
export type ArtworkAlignmentGuideState = {
  layerId: string;
  vertical: ArtworkGuideLine | null;
  horizontal: ArtworkGuideLine | null;
  /** The line through a layer that was turned to a round angle. */
  rotation: { centerX: number; centerY: number; degrees: number } | null;
} | null;

const SNAP_DISTANCE = 5;
const EPSILON = 0.000001;
const ROTATION_STEP = 45;
const ROTATION_TOLERANCE = 5;

type Frame = { canvasWidth: number; canvasHeight: number; imageAspectRatio: number | null };

/** The whole picture, as large as the canvas allows. */
export function computeArtworkLayerFrame({
  canvasWidth,
  canvasHeight,
  imageAspectRatio,
}: Frame): Size {
  'worklet';
  if (canvasWidth <= 0 || canvasHeight <= 0) return { width: 0, height: 0 };
  const canvasAspect = canvasWidth / canvasHeight;
  const isKnown = imageAspectRatio !== null && imageAspectRatio > 0 && imageAspectRatio < Infinity;
  const aspect = isKnown ? imageAspectRatio : canvasAspect;
  return aspect >= canvasAspect
    ? { width: canvasWidth, height: canvasWidth / aspect }
    : { width: canvasHeight * aspect, height: canvasHeight };
}

type Placed = Size & { centerX: number; centerY: number; scale: number; rotation: number };

/** The upright box around a layer that may be turned. */
export function getArtworkSnapBounds({
  centerX,
  centerY,
  width,
  height,
  scale,
  rotation,
}: Placed): ArtworkSnapBounds {
  'worklet';
  const angle = (rotation * Math.PI) / 180;
  const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
  const halfWidth = ((width * cos + height * sin) * scale) / 2;
  const halfHeight = ((width * sin + height * cos) * scale) / 2;
  return {
    centerX,
    centerY,
    left: centerX - halfWidth,
    right: centerX + halfWidth,
    top: centerY - halfHeight,
    bottom: centerY + halfHeight,
  };
}

/** A box as it lies along one axis, and how far it reaches across. */
type Anchors = { center: number; start: number; end: number; spanStart: number; spanEnd: number };
type Candidate = { delta: number; position: number; start: number; end: number };

const xAnchors = (box: ArtworkSnapBounds): Anchors => {
  'worklet';
  const { centerX, left, right, top, bottom } = box;
  return { center: centerX, start: left, end: right, spanStart: top, spanEnd: bottom };
};

const yAnchors = (box: ArtworkSnapBounds): Anchors => {
  'worklet';
  const { centerY, left, right, top, bottom } = box;
  return { center: centerY, start: top, end: bottom, spanStart: left, spanEnd: right };
};

/** Of lines at the same distance, the canvas comes before other layers, and a middle before edges. */
export function nearestAxisSnap(
  source: Anchors,
  length: number,
  crossLength: number,
  targets: Anchors[],
  threshold: number,
): Candidate | null {
  'worklet';
  let best: Candidate | null = null;
  const consider = (from: number, position: number, start: number, end: number) => {
    const delta = position - from;
    if (position < 0 || position > length || Math.abs(delta) > threshold + EPSILON) return;
    if (best && Math.abs(delta) >= Math.abs(best.delta) - EPSILON) return;
    best = { delta, position, start, end };
  };
  consider(source.center, length / 2, 0, crossLength);
  consider(source.start, 0, 0, crossLength);
  consider(source.end, length, 0, crossLength);
  for (const { center, start, end, spanStart, spanEnd } of targets) {
    consider(source.center, center, spanStart, spanEnd);
    consider(source.start, start, spanStart, spanEnd);
    consider(source.end, end, spanStart, spanEnd);
    consider(source.start, end, spanStart, spanEnd);
    consider(source.end, start, spanStart, spanEnd);
  }
  return best;
}

type Moving = {
  bounds: ArtworkSnapBounds;
  canvasWidth: number;
  canvasHeight: number;
  targets: ArtworkSnapBounds[];
  viewportScale: number;
};

/** Snaps a layer that is nearly there to the lines of the canvas and of the other layers. */
export function snapArtworkPosition({
  bounds,
  canvasWidth,
  canvasHeight,
  targets,
  viewportScale,
}: Moving) {
  'worklet';
  const threshold = SNAP_DISTANCE / Math.max(1, viewportScale);
  const seen = targets.filter(
    ({ left, right, top, bottom }) =>
      right > 0 && left < canvasWidth && bottom > 0 && top < canvasHeight,
  );
  const x = nearestAxisSnap(
    xAnchors(bounds),
    canvasWidth,
    canvasHeight,
    seen.map(xAnchors),
    threshold,
  );
  const y = nearestAxisSnap(
    yAnchors(bounds),
    canvasHeight,
    canvasWidth,
    seen.map(yAnchors),
    threshold,
  );
  const [dx, dy] = [x?.delta ?? 0, y?.delta ?? 0];
  // Each line reaches from the layer to what it snaps to.
  const span = (line: Candidate, from: number, to: number, most: number): ArtworkGuideLine => ({
    position: line.position,
    start: Math.max(0, Math.min(from, line.start)),
    end: Math.min(most, Math.max(to, line.end)),
  });
  return {
    centerX: bounds.centerX + dx,
    centerY: bounds.centerY + dy,
    vertical: x && span(x, bounds.top + dy, bounds.bottom + dy, canvasHeight),
    horizontal: y && span(y, bounds.left + dx, bounds.right + dx, canvasWidth),
  };
}

/** Within (−180, 180], on a round angle when that is near. */
export function snapArtworkRotation(degrees: number): { rotation: number; snapped: boolean } {
  'worklet';
  const nearest = ROTATION_STEP * Math.round(degrees / ROTATION_STEP);
  const snapped = Math.abs(nearest - degrees) <= ROTATION_TOLERANCE;
  const rest = (snapped ? nearest : degrees) % 360;
  const lower = rest > 180 ? rest - 360 : rest;
  const rotation = lower <= -180 ? lower + 360 : lower;
  return { rotation: rotation === 0 ? 0 : rotation, snapped };
}
