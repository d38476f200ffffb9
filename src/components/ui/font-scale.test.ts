/*
 * Pins how the phone's font scale becomes a multiplier for each role, and how class names lead to
 * a size and a role. The tables pass plain numbers and strings, so no component is rendered.
 */
import {
  isLargeTextLayout,
  resolveBaseFontSize,
  resolveBaseFontSizeFromClassName,
  resolveEffectiveFontScale,
  resolveFontScaleRoleForClassName,
  resolveSnappedFontScale,
  resolveTypographyAccessibilityProps,
} from './font-scale';

// Above 1.15 only half of the excess counts, then the role's ceiling applies: 1.3 gives 1.15 +
// 0.15 * 0.5 = 1.225, which `default` cuts to 1.2. Scales that are not finite or not positive
// count as 1.
test.each([
  // system, reading, default, display, chrome, large text
  [0.85, 0.85, 0.85, 0.85, 0.85, false],
  [1.1, 1.1, 1.1, 1.1, 1.1, false],
  [1.15, 1.15, 1.15, 1.15, 1.15, false],
  [1.16, 1.155, 1.155, 1.15, 1.1, true],
  [1.3, 1.225, 1.2, 1.15, 1.1, true],
  [2, 1.25, 1.2, 1.15, 1.1, true],
  [NaN, 1, 1, 1, 1, false],
  [0, 1, 1, 1, 1, false],
  [Infinity, 1, 1, 1, 1, false],
])('a system scale of %p', (scale, reading, standard, display, chrome, isLarge) => {
  expect(resolveEffectiveFontScale(scale, 'reading')).toBeCloseTo(reading);
  expect(resolveEffectiveFontScale(scale)).toBeCloseTo(standard);
  expect(resolveEffectiveFontScale(scale, 'display')).toBeCloseTo(display);
  expect(resolveEffectiveFontScale(scale, 'chrome')).toBeCloseTo(chrome);
  expect(isLargeTextLayout(scale)).toBe(isLarge);
  expect(isLargeTextLayout(scale, 'chrome')).toBe(false);
});

test('small system text does not lower the limit', () => {
  expect(resolveTypographyAccessibilityProps(0.85).maxFontSizeMultiplier).toBe(1);
});

// Up to 1.15 no ceiling applies, so labels are larger at 1.15 than at 1.3, where chrome stops at
// 1.1: 14 becomes floor(16.1) = 16, but then floor(15.4) = 15.
test.each([
  [1.1, [12, 13, 15, 17, 19, 26]],
  [1.15, [12, 13, 16, 18, 20, 27]],
  [1.3, [12, 13, 15, 17, 19, 26]],
])('labels of controls grow to whole numbers at %p', (scale, expected) => {
  const sizes = [11, 12, 14, 16, 18, 24];
  expect(sizes.map((size) => size * resolveSnappedFontScale(scale, 'chrome', size))).toEqual(
    expected,
  );
  // A size of 0 skips the rounding, which would divide by it.
  expect(resolveSnappedFontScale(scale, 'chrome', 0)).toBe(
    resolveEffectiveFontScale(scale, 'chrome'),
  );
});

// The last size class wins, and only pixel values are read from brackets; without a size, the body
// text's 16 applies.
test.each([
  ['text-xs md:text-sm', 14, 'reading'],
  ['text-sm!', 14, 'reading'],
  ['text-foreground', undefined, undefined],
  ['', undefined, undefined],
  ['text-[14px]', 14, 'reading'],
  ['text-[17px]', 17, 'reading'],
  ['text-[11px]', 11, 'chrome'],
  ['text-[18px]', 18, 'default'],
  ['text-[31px]', 31, 'display'],
  ['text-[1rem]', undefined, undefined],
])('the size and role of "%s"', (className, size, role) => {
  expect(resolveBaseFontSizeFromClassName(className)).toBe(size);
  expect(resolveFontScaleRoleForClassName(className)).toBe(role);
  expect(resolveBaseFontSize(undefined, className)).toBe(size ?? 16);
});
