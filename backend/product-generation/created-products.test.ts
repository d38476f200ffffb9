import sharp from 'sharp';

import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test('a new product costs what was offered, is covered by its front, and shows in the shop', async () => {
  const call = await backend.as('linxi');
  const upload = async (name: string) => {
    const photo = sharp({ create: { width: 60, height: 40, channels: 3, background: 'teal' } });
    const form = new FormData();
    form.append('file', new Blob([await photo.png().toBuffer()], { type: 'image/png' }), name);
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
    await picture('PATTERN', undefined, 'back'),
    await picture('FLAT', 'black'),
    await picture('MODEL', 'white'),
    await picture('FLAT', 'white', 'back'),
    cover,
  ];
  const order = { skuCategory: 'T_SHIRT', printComboKey: 'front-back', title: 'Koi', images };
  const { data } = await call('POST /beta-products/print-on-demand', order);
  const product = (await call(`GET /beta-products/${data.productId}`)).data;
  expect(product.images[0]).toMatchObject({
    url: expect.stringContaining(cover.assetId),
    isMain: true,
  });
  const { templates } = (await call('GET /print-on-demand/templates')).data;
  expect(product.price).toBe(templates.find(({ slug }: Json) => slug === 'tshirt').price);

  // Lists leave out products whose picture has no size; so also if its creator adds the main one.
  const managed = `/beta-products/${data.productId}`;
  const inShop = async () => (await call('GET /shop/linxi/products')).data.items[0];
  const size = { mainImageWidth: 60, mainImageHeight: 40 };
  await call(`PATCH ${managed}/status`, { status: 'LISTED' });
  expect(await inShop()).toMatchObject({ id: data.productId, ...size });
  const own = await picture('COVER');
  await call(`POST ${managed}/images`, { items: [own] });
  const { id } = (await call(`GET ${managed}`)).data.images.at(-1);
  await call(`PATCH ${managed}/images/${id}/main`);
  const mainImageUrl = expect.stringContaining(own.assetId);
  expect(await inShop()).toMatchObject({ mainImageUrl, ...size });
});
