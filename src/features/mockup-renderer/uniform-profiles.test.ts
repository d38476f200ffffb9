/*
 * Checks how the settings of a mockup source become shader values, first in the two profiles and
 * then in the uniforms derived from a source, its photo and its quad. The cases centre on which
 * value wins: one that was sent, one that was measured or a default.
 */
import { mockupSourceSchema } from '@/features/quick-design/mockup-sources/schema';

import { autoLightStrengthFor, deriveUniforms } from './derived-uniforms';
import type { Quad } from './quad';
import { flatUniformProfile, modelUniformProfile } from './uniform-profiles';

/**
 * Differs from 0, so a fallback taken by mistake would show.
 */
const depthWrapForCategory = () => 0.4;
const model = { category: 'tshirt', hasBodyRect: false, depthWrapForCategory };

test('a nought from the server is a value, not a gap', () => {
  expect(modelUniformProfile({ ...model, lateralWrap: 0 }).depthWrap).toBe(0);
  expect(modelUniformProfile({ ...model, lateralWrap: null }).depthWrap).toBe(0.4);
  const flat = { hasBodyRect: true, clothFusion: true };
  expect(flatUniformProfile({ ...flat, shadow: { fabric: 0 } }).fabricStrength).toBe(0);
  expect(flatUniformProfile({ ...flat, shadow: {} }).fabricStrength).toBe(1);
});

// The strength of 0.9 is overruled by clothFusion, while the floor is passed through, as it has no
// effect on whether there is shade.
test('a print that lies on the cloth takes no shade from it, whatever the photo says', () => {
  const shadow = { strength: 0.9, floor: 0.3 };
  expect(flatUniformProfile({ shadow, hasBodyRect: false, clothFusion: false })).toMatchObject({
    foldShade: 0,
    foldShadeFloor: 0.3,
    fabricStrength: 0,
    fuseLight: false,
  });
});

// For white cloth 227.5 is halfway from 200 to 255, and 1.55 halfway from 1.3 to 1.8.
test.each([
  ['white', [200, 180, 150], 1.3],
  ['white', [227.5, 0, 0], 1.55],
  ['white', [255, 250, 250], 1.8],
  ['black', [255, 255, 255], 0.18],
  ['color', [255, 255, 255], 0.45],
] as const)('%s cloth of %j lights the print by %p', (garmentClass, rgb, expected) => {
  expect(autoLightStrengthFor(garmentClass, [...rgb])).toBeCloseTo(expected);
});

const quad: Quad = { tl: [100, 100], tr: [300, 100], br: [300, 400], bl: [100, 400] };
/**
 * Only the size is asked for here, so no real image is needed.
 */
const photo = { width: () => 400, height: () => 500 };

test('the measured colours count only where the print takes on the cloth', () => {
  const source = mockupSourceSchema.parse({
    ...{ id: 'a', kind: 'flat', category: 'tshirt', side: 'front', color: 'BLACK', imageUrl: '/a' },
    shadow: { lightStrength: 0.5 },
    prebuilt: {
      derivedStats: { garmentRgb: [51, 51, 51], sceneRgb: [255, 0, 0], garmentClass: 'black' },
      shadingStats: { p10: 0.2 },
    },
  });
  // Colours are divided by 255, so 51 becomes 0.2. The light is 0.5 * 0.18 = 0.09, with the factor
  // for black cloth from the table above. The quad's centre, 200 and 250, is half of 400 by 500.
  expect(deriveUniforms(source, photo, quad)).toEqual({
    garmentRGB: [0.2, 0.2, 0.2],
    sceneRGB: [1, 0, 0],
    lightStrength: 0.09,
    printCenterUV: [0.5, 0.5],
    shadingP10: 0.2,
    shadingP90: 0.5,
  });
  // Without fusion the measured grey and p10 give way to neutral values, and the light stays at
  // the 0.5 that was sent.
  expect(deriveUniforms({ ...source, clothFusion: false }, photo, quad)).toMatchObject({
    garmentRGB: [0.5, 0.5, 0.5],
    lightStrength: 0.5,
    shadingP10: 0.35,
  });
});
