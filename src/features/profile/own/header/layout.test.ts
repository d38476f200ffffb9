import { resolveProfileHeaderLayout } from './layout';

const phone = { viewportWidth: 390, topInset: 24, pixelRatio: 3 };

test.each([
  ['ordinary text', 1, false, 68, 340, 388, 262],
  ['ordinary text and an invitation', 1, true, 68, 406, 454, 328],
  ['large text', 1.3, false, 81.6, 384.33, 432.33, 306.33],
  ['large text and an invitation', 1.3, true, 81.6, 505.33, 553.33, 427.33],
])(
  'before anything is measured, with %s',
  (_case, fontScale, hasIncentive, tabWidth, summary, header, collapse) => {
    const layout = resolveProfileHeaderLayout({ ...phone, fontScale, hasIncentive });
    expect(layout.tabWidth).toBeCloseTo(tabWidth);
    expect(layout.summaryHeight).toBeCloseTo(summary);
    expect(layout.headerHeight).toBeCloseTo(header);
    expect(layout.collapseDistance).toBeCloseTo(collapse);
  },
);

test('what was measured counts, and a header shorter than its bar does not collapse', () => {
  const layoutOf = (measuredContentHeight: number) =>
    resolveProfileHeaderLayout({
      ...phone,
      fontScale: 1,
      hasIncentive: false,
      measuredContentHeight,
    });
  expect(layoutOf(200).summaryHeight).toBe(24 + 53 + 200 + 10);
  expect(layoutOf(-20)).toEqual(layoutOf(0));
  expect(layoutOf(0).collapseDistance).toBe(9);
});
