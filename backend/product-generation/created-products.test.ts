import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test('the cover is the front in the first colour, in whatever order the pictures arrive', async () => {
  const call = await backend.as('linxi');
  const upload = async (name: string) => {
    const form = new FormData();
    form.append('file', new Blob([name], { type: 'image/png' }), `${name}.png`);
    const headers = { cookie: await backend.sessionCookie('linxi') };
    const url = `${backend.origin}/api/upload`;
    return (await (await fetch(url, { method: 'POST', headers, body: form })).json()).assetId;
  };
  const picture = async (imageType: string, colorIdentifier?: string, side = 'front') => ({
    assetId: await upload(`${imageType}-${colorIdentifier}-${side}`),
    imageType,
    colorIdentifier,
    side,
  });
  const cover = await picture('FLAT', 'white');
  const images = [
    await picture('PATTERN'),
    await picture('FLAT', 'black'),
    await picture('MODEL', 'white'),
    await picture('FLAT', 'white', 'back'),
    cover,
  ];
  const order = { skuCategory: 'T_SHIRT', printComboKey: 'front', title: 'Koi', images };
  const { data } = await call('POST /beta-products/print-on-demand', order, {
    'Idempotency-Key': 'koi',
  });
  const product = (await call(`GET /beta-products/${data.productId}`)).data;
  expect(product.images[0].url).toContain(cover.assetId);
});
