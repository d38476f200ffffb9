/*
 * Draws a wish and the bare subject inside it with the same palette, size and seed, so that the
 * two drawings can be compared as plain strings.
 */
import { motifOf } from './motifs';
import { LIGHT_PALETTES } from './palette';
import { seededRandom } from './random';

const draw = (wish: string) =>
  motifOf(wish)?.({
    ...LIGHT_PALETTES[0]!,
    random: seededRandom('one'),
    subject: '',
    width: 1000,
    height: 1000,
  });

test.each([
  ["my grandmother's red bicycle", 'bicycle'],
  ['外婆的自行车', '自行车'],
  // Nobody can draw its nature, so there is the cat.
  ["my cat's nature", 'cat'],
  ['妈妈', '妈妈'],
])('%s is drawn as %s', (wish, subject) => {
  // Two wishes without a drawing would both be undefined and pass the comparison below.
  expect(draw(wish)).toBeDefined();
  expect(draw(wish)).toBe(draw(subject));
});
