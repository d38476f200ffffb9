/** Below this, nobody could read it. */
const MIN_READABLE_POSTER_SCALE = 0.7;

type Room = {
  /** Of the sheet below, from the top of the window. */
  sheetTop: number;
  topInset: number;
  /** Of what floats; 0 until it has been laid out. */
  posterHeight: number;
  contentInset: number;
};

/** Makes what floats above a sheet fit into the free room; it never grows. */
export function resolveFloatingPosterScale(room: Room): number {
  'worklet';
  const { sheetTop, topInset, posterHeight, contentInset } = room;
  if (posterHeight <= 0) return 1;
  const available = Math.max(0, sheetTop - topInset - 2 * contentInset);
  return Math.min(1, available / posterHeight);
}

export function isReadable(scale: number): boolean {
  'worklet';
  return scale >= MIN_READABLE_POSTER_SCALE;
}
