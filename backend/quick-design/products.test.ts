import { FREE_SHIPPING_FROM, SHIPPING } from '../checkout/pricing';
import { toFen, toYuan } from '../core/money';
import { BLANKS } from '../product/blanks';
import { clothOf, mockupQuad, mockupShot } from './product-photos';
import { PRODUCTS } from './products';

test.each(PRODUCTS.map((product) => [product.slug, product] as const))(
  '%s was photographed in all its colours, with its print area in the picture',
  (slug, { colours, areas }) => {
    expect(colours.filter(({ id }) => !clothOf(id))).toEqual([]);
    const front = areas.front!;
    const area = {
      x: front.printAreaOriginalX,
      y: front.printAreaOriginalY,
      width: front.printAreaOriginalWidth,
      height: front.printAreaOriginalHeight,
    };
    for (const kind of ['flat', 'model', 'fullscreen_model'] as const) {
      const [, section] = mockupShot(slug, 'front', kind)!;
      const height = (section.becomes * section.height) / section.width;
      for (const [x, y] of mockupQuad(slug, 'front', kind, area)) {
        expect(x > 0 && x < section.becomes).toBe(true);
        expect(y > 0 && y < height).toBe(true);
      }
    }
  },
);

test('whoever has made something cheap reads that shipping comes on top', () => {
  const cheap = PRODUCTS.filter(({ price }) => toFen(price) < FREE_SHIPPING_FROM);
  expect(cheap.length).toBeGreaterThan(0);
  for (const { sellingPoint } of cheap) expect(sellingPoint).toContain(`运费 ¥${toYuan(SHIPPING)}`);
});

test('what the shop sells as a mug can be designed as well', () => {
  const [, , slug] = BLANKS.mug.category;
  expect(PRODUCTS.map((product) => product.slug)).toContain(slug);
});
