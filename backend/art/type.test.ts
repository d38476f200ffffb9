/*
 * Checks layout by its ink rather than by the sizes the functions report. Each sample is set by
 * `lockup` and `paragraph` in the same box, rendered, trimmed and measured against that box. A
 * separate test covers which characters `settable` keeps.
 */
import sharp from 'sharp';

import { picture } from './picture';
import { lockup, paragraph, settable } from './type';

const LONG = 'The very early Sunday morning swimmers of the north shore';

test.each([
  ['好', 'one letter'],
  ['蘑菇观察俱乐部', 'a name'],
  ['今天也要好好吃饭，早点睡觉，明天再说！', 'two sentences'],
  ['Nope', 'a word'],
  [LONG, 'a long line'],
  ['Donaudampfschifffahrtsgesellschaft', 'a word that cannot be broken'],
])('"%s" stays within its box, and fills it', async (text) => {
  const box = { x: 100, y: 100, width: 300, height: 400 };
  const settings = [
    lockup(text, box, 'poster').draw('#000000'),
    paragraph(text, box, { face: 'black', colour: '#000000', largest: 200 }).markup,
  ];
  for (const markup of settings) {
    const drawn = await sharp(picture({ markup, width: 500, height: 600 }, 500))
      .trim()
      .toBuffer({ resolveWithObject: true });
    const { width, height, trimOffsetLeft = 0, trimOffsetTop = 0 } = drawn.info;
    // Trimming reports its offsets as negative numbers.
    const [left, top] = [-trimOffsetLeft, -trimOffsetTop];
    // Edges are soft.
    expect(Math.min(left, top)).toBeGreaterThan(97);
    expect(left + width).toBeLessThan(403);
    expect(top + height).toBeLessThan(503);
    // Filling one direction is enough: 180 of 300 across or 240 of 400 down is the threshold.
    expect(Math.max(width / 300, height / 400)).toBeGreaterThan(0.6);
  }
});

test('what no typeface has is left out', () => {
  expect(settable('  猫🐈‍⬛会\n\tCLUB <b>&amp;</b> ')).toBe('猫会 CLUB <b>&amp;</b>');
});
