import { type Placement, UNPLACED } from '@/features/quick-design/design-instance';
import type { PictureInBox } from '@/features/quick-design/picture-place';

/** The selected picture. Its place, which is that of its box, changes without a React render. */
export type Pattern = PictureInBox & { key: string };

/**
 * Where the selected picture is while fingers move it, on the animation thread. The key tells which
 * picture it is, so that values of an earlier one are never drawn for the next.
 */
export type LivePattern = Placement & { key: string };

export const NO_PATTERN: LivePattern = { key: '', ...UNPLACED };

const NO_SIZE = { width: 0, height: 0 };
export const NO_PICTURE: PictureInBox = { box: NO_SIZE, size: NO_SIZE };

/** How the canvas is zoomed and moved: screen = canvas * scale + x, y. */
export type View = { scale: number; x: number; y: number };
export const WHOLE_VIEW: View = { scale: 1, x: 0, y: 0 };
