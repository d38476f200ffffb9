import { type Placement, UNPLACED } from '@/features/quick-design/design-instance';

/**
 * Where the selected picture is while fingers move it, on the animation thread. The key tells which
 * picture it is, so that values of an earlier one are never drawn for the next.
 */
export type LivePattern = Placement & { key: string };

export const NO_PATTERN: LivePattern = { key: '', ...UNPLACED };

/** How the canvas is zoomed and moved: screen = canvas * scale + x, y. */
export type View = { scale: number; x: number; y: number };
export const WHOLE_VIEW: View = { scale: 1, x: 0, y: 0 };
