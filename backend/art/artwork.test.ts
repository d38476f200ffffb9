import { artwork, print, STYLE_NAMES } from './artwork';
import { CLOTH_COLOURS } from './garments';

const frame = { x: 0, y: 0, width: 300, height: 400 };

test.each(STYLE_NAMES)('%s can be drawn from any seed, on paper and on cloth', (style) => {
  for (let seed = 0; seed < 12; seed += 1) {
    const drawn = [artwork({ style, seed }, frame)];
    for (const cloth of [CLOTH_COLOURS.white, CLOTH_COLOURS.black])
      drawn.push(print({ style, seed }, frame, cloth));
    expect(drawn.join('')).not.toMatch(/NaN|undefined|null/);
  }
});
