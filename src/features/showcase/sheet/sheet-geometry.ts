import {
  PRODUCT_SHEET_COLLAPSED_PRICE_WIDTH,
  PRODUCT_SHEET_DETAIL_ACTION_RIGHT,
  PRODUCT_SHEET_DETAIL_ACTION_WIDTH,
  PRODUCT_SHEET_MAX_WIDTH,
  PRODUCT_SHEET_TITLE_TRAILING_GAP,
  PURCHASE_CONTROL_GAP,
  QUANTITY_CONTROL_COLLAPSED_WIDTH,
  SHEET_COLLAPSED_TITLE_SCALE,
  SHEET_CONTENT_HORIZONTAL_INSET,
  SHEET_DRAG_DISTANCE,
  SHEET_HORIZONTAL_MARGIN,
  SHEET_TITLE_LINE_HEIGHT,
  SHEET_TITLE_MAX_LINES,
} from '../constants';

/** @later */
export type ProductSheetContentGeometry = ReturnType<typeof resolveProductSheetContentGeometry>;

/** How wide the sheet and its blocks are, and where they begin, on a screen of this width. */
export function resolveProductSheetContentGeometry(screenWidth: number) {
  const width = atLeastZero(screenWidth);
  const expandedSheetWidth = Math.min(width, PRODUCT_SHEET_MAX_WIDTH);
  const collapsedSheetWidth = atLeastZero(expandedSheetWidth - 2 * SHEET_HORIZONTAL_MARGIN);
  const collapsedPriceLeft = atLeastZero(
    collapsedSheetWidth - SHEET_CONTENT_HORIZONTAL_INSET - PRODUCT_SHEET_COLLAPSED_PRICE_WIDTH,
  );
  // One title serves both states: open, it ends before the link, and closed before the price.
  const titleBeforeLink =
    expandedSheetWidth -
    SHEET_CONTENT_HORIZONTAL_INSET -
    PRODUCT_SHEET_DETAIL_ACTION_RIGHT -
    PRODUCT_SHEET_DETAIL_ACTION_WIDTH -
    PRODUCT_SHEET_TITLE_TRAILING_GAP;
  const titleBeforePrice =
    (collapsedPriceLeft - SHEET_CONTENT_HORIZONTAL_INSET - PRODUCT_SHEET_TITLE_TRAILING_GAP) /
    SHEET_COLLAPSED_TITLE_SCALE;
  return {
    expandedSheetWidth,
    expandedSheetLeft: atLeastZero((width - expandedSheetWidth) / 2),
    collapsedSheetWidth,
    collapsedSheetLeft: atLeastZero((width - collapsedSheetWidth) / 2),
    expandedInnerWidth: atLeastZero(expandedSheetWidth - 44),
    expandedBuyButtonWidth: atLeastZero(expandedSheetWidth - 168),
    collapsedBuyButtonWidth: atLeastZero(
      collapsedSheetWidth -
        2 * SHEET_CONTENT_HORIZONTAL_INSET -
        QUANTITY_CONTROL_COLLAPSED_WIDTH -
        PURCHASE_CONTROL_GAP,
    ),
    collapsedSummaryWidth: atLeastZero(expandedSheetWidth - 115),
    collapsedFeatureWidth: atLeastZero(collapsedSheetWidth - 144),
    optionsWidth: atLeastZero(expandedSheetWidth - 24),
    addressWidth: atLeastZero(expandedSheetWidth - 44),
    collapsedPriceLeft,
    collapsedPriceWidth: PRODUCT_SHEET_COLLAPSED_PRICE_WIDTH,
    titleWidth: Math.min(atLeastZero(titleBeforeLink), atLeastZero(titleBeforePrice)),
  };
}

const atLeastZero = (length: number) => Math.max(0, length);

/** Where a finger takes the sheet that has moved so far since it touched; upwards is negative. */
export function draggedProgress(atStart: number, travelY: number): number {
  'worklet';
  return Math.min(1, Math.max(0, atStart - travelY / SHEET_DRAG_DISTANCE));
}

/** Where the sheet comes to rest when it is let go at this speed, in dp a second. */
export function restingProgress(progress: number, velocityY: number): 0 | 1 {
  'worklet';
  return progress - velocityY / 1800 >= 0.5 ? 1 : 0;
}

/** What a block is taller than usual. */
export const extraHeight = (height: number, usual: number): number =>
  Number.isFinite(height) ? Math.max(0, height - usual) : 0;

/** The title's box in the closed sheet, where it is drawn smaller. */
export const collapsedTitleHeight = (titleHeight: number): number =>
  Math.max(
    SHEET_TITLE_LINE_HEIGHT,
    SHEET_COLLAPSED_TITLE_SCALE *
      Math.min(titleHeight, SHEET_TITLE_LINE_HEIGHT * SHEET_TITLE_MAX_LINES),
  );
