/*
 * Checks the combos, the template schema and the choice of mockup photos. Products from the
 * backend's list pass through `templateOf`, JSON and the schema before the code under test sees
 * them, much as a server's answer would. The later tests use handmade records instead, and give
 * whole response bodies to `mapMockupsResponse`.
 */
import { initI18n } from '@/lib/i18n/i18n';

import { PRODUCTS, templateOf } from '../../../../backend/quick-design/products';
import { mapMockupsResponse, selectFlatMockupPreview } from '../mockup-sources/queries';
import { comboByKey, resolveCombos, singleComboForSurface, surfacesForCombo } from './print-combos';
import { type ProductTemplate, productTemplateSchema } from './schema';

// The fallback combo takes its name from i18n, which has to be ready before `resolveCombos` runs.
beforeAll(() => initI18n());

const template = (slug: string): ProductTemplate => {
  const product = PRODUCTS.find((each) => each.slug === slug)!;
  // The round trip through JSON drops undefined fields and leaves only what a response body can
  // carry.
  return productTemplateSchema.parse(JSON.parse(JSON.stringify(templateOf(product))));
};

// Each row holds the product, the chosen key, the sides expected and the keys on offer. The
// cushion has no combo 'gone', so its first one decides, just as it does for the null key of the
// T-shirt.
test.each([
  ['tshirt', null, ['front'], ['front', 'back', 'front-back']],
  ['tshirt', 'front-back', ['front', 'back'], ['front', 'back', 'front-back']],
  ['cushion', 'gone', ['front', 'back'], ['front-back']],
  ['canvasbag', 'front', ['front'], ['front']],
] as const)('%s with the combo %s is printed on %j', (slug, key, sides, keys) => {
  const combos = resolveCombos(template(slug));
  expect(combos.map((combo) => combo.key)).toEqual(keys);
  expect(surfacesForCombo(combos, key)).toEqual(sides);
});

test('a product without combos sells its front at its own price', () => {
  // Without a template there is no price to take over, so both amounts fall to 0.
  expect(resolveCombos(undefined)).toMatchObject([{ key: 'front', price: 0, costPrice: 0 }]);
  expect(resolveCombos(template('canvasbag'))).toMatchObject([{ price: 49, costPrice: 19 }]);
  const combos = resolveCombos(template('tshirt'));
  expect(singleComboForSurface(combos, 'back')?.key).toBe('back');
  expect(comboByKey(combos, '')).toBeNull();
});

test('a combo with an unknown side is left out, since it could not be printed', () => {
  const combo = (key: string, ...surfaces: string[]) => ({ key, surfaces });
  const { printCombos } = productTemplateSchema.parse({
    slug: 'x',
    printCombos: [combo('a', 'front', 'sleeve'), combo('b', ' Front ')],
  });
  // 'sleeve' fails the enum of sides and takes the whole combo 'a' with it. ' Front ' is trimmed
  // and put in lower case before the enum sees it, so 'b' stays.
  expect(printCombos).toMatchObject([{ key: 'b', surfaces: ['front'] }]);
});

const photo = (id: string, kind: string, side = 'front', color = 'black') => ({
  id,
  kind,
  side,
  color,
  imageUrl: id,
});
const ids = (sources: { id: string }[]) => sources.map(({ id }) => id).join('');

test('photos of the product alone come first, and broken records cost only themselves', () => {
  const mockups = [
    photo('a', 'model'),
    photo('b', 'fullscreen_model'),
    { id: 'c' },
    photo('d', 'flat'),
    photo('e', 'model'),
    photo('f', 'flat'),
  ];
  const body = { data: { mockups } };
  // The flat photos d and f lead, then the model photos a and e, each pair in its given order. The
  // record c has nothing but an id and is dropped, and b shows up only when its kind is asked for.
  expect(ids(mapMockupsResponse(body))).toBe('dfae');
  expect(ids(mapMockupsResponse(body, 'fullscreen_model'))).toBe('b');
  // The last body holds its mockups in an object with a numbered key, which must not pass for an
  // array.
  for (const odd of [null, 'text', { data: null }, { data: { mockups: { 0: mockups[0] } } }]) {
    expect(mapMockupsResponse(odd)).toEqual([]);
  }
});

// The side has to be exactly 'front': odd says 'Front', so black beats it in the second row
// although odd is white. The colour is read more loosely, as ' White ' still wins over an earlier
// black. With no front photo the first flat one is taken, and a model photo alone gives nothing.
test.each([
  [['back', 'black', 'odd', 'white'], 'white'],
  [['back', 'odd', 'black'], 'black'],
  [['odd', 'back'], 'odd'],
  [['model'], undefined],
])('of the photos %j, %s stands for the product', (given, expected) => {
  const photos: Record<string, object> = {
    back: photo('back', 'flat', 'back', 'white'),
    black: photo('black', 'flat'),
    odd: photo('odd', 'flat', 'Front', 'white'),
    white: photo('white', 'flat', 'front', ' White '),
    model: photo('model', 'model', 'front', 'white'),
  };
  const mockups = given.map((id) => photos[id]);
  expect(selectFlatMockupPreview(mapMockupsResponse({ data: { mockups } }))?.id).toBe(expected);
});
