import { pictureOf } from './carts';

// Products of the shop write their colours in capitals, those made in the workbench do not.
test.each(['WHITE', 'white'])('a line in %s shows the product in its colour', (colour) => {
  const images = ['black', 'white'].map((name) => ({ url: name, colour: name }));
  expect(
    pictureOf({ product: { images }, sku: { colour } } as Parameters<typeof pictureOf>[0]),
  ).toBe('white');
});
