/*
 * Checks the arithmetic that places the sheet and its blocks on a given screen width, and the two
 * functions that turn a finger's travel and its speed into a progress between 0 and 1. The
 * expected numbers rest on the shared constants, so a change to one of those has to be carried
 * over here.
 */
import {
  draggedProgress,
  resolveProductSheetContentGeometry,
  restingProgress,
} from './sheet-geometry';

test('on a phone, all blocks fit between the edges of both sheets', () => {
  expect(resolveProductSheetContentGeometry(375)).toEqual({
    expandedSheetWidth: 375,
    expandedSheetLeft: 0,
    collapsedSheetWidth: 308,
    collapsedSheetLeft: 33.5,
    expandedInnerWidth: 331,
    expandedBuyButtonWidth: 207,
    collapsedBuyButtonWidth: 152,
    collapsedSummaryWidth: 260,
    collapsedFeatureWidth: 164,
    optionsWidth: 351,
    addressWidth: 331,
    collapsedPriceLeft: 224,
    collapsedPriceWidth: 60,
    titleWidth: 255,
  });
});

test.each([
  ['a narrow phone, where the price limits the title', 320, { titleWidth: 188 }],
  ['a tablet', 700, { expandedSheetLeft: 50, collapsedSheetWidth: 533, collapsedSheetLeft: 83.5 }],
  ['no room for a button', 100, { expandedBuyButtonWidth: 0, collapsedBuyButtonWidth: 0 }],
  ['a window without a size', -1, { expandedSheetWidth: 0, titleWidth: 0, collapsedPriceLeft: 0 }],
])('%s', (_case, width, expected) => {
  expect(resolveProductSheetContentGeometry(width)).toMatchObject(expected);
});

// Half way after 105 means a drag distance of 210; 400 in either direction overshoots and is
// clamped.
test('a finger moves the sheet between its two ends and no further', () => {
  expect(draggedProgress(0, -105)).toBe(0.5);
  expect(draggedProgress(0.5, -400)).toBe(1);
  expect(draggedProgress(0.5, 400)).toBe(0);
});

// At 0.1, a speed of -720 adds 720 / 1800 = 0.4 and just reaches 0.5.
test.each([
  ['half open', 0.5, 0, 1],
  ['less than half open', 0.49, 0, 0],
  ['flicked up', 0.1, -720, 1],
  ['pushed up too slowly', 0.1, -719, 0],
  ['pushed down too slowly', 0.9, 720, 1],
  ['flicked down', 0.9, 721, 0],
])('let go %s', (_case, progress, velocity, expected) => {
  expect(restingProgress(progress, velocity)).toBe(expected);
});
