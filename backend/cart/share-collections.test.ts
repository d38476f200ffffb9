import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test.each([
  ['en', 'Picked by 秋刀鱼'],
  ['zh-Hans', '秋刀鱼的好物清单'],
  ['zh-Hant', '秋刀鱼的好物清單'],
])('in %s, a title calls the owner what the page calls them', async (language, title) => {
  const call = await backend.as('qiudaoyu');
  const items = [{ skuId: 'koi-tee-white-m', quantity: 1 }];
  const { id } = (await call('POST /cart/share-collections', { items })).data;
  const headers = { 'Accept-Language': language };
  const { data } = await call(`GET /cart/share-collections/${id}`, undefined, headers);
  expect(data).toMatchObject({ title, owner: { name: '秋刀鱼' } });
});
