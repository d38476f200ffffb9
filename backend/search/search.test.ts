import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

/** How many products the app shows for a keyword. */
async function countOf(keyword: string): Promise<number> {
  const call = await backend.as();
  const { data } = await call(`GET /search?type=products&q=${encodeURIComponent(keyword)}`);
  return data.products.items.filter(
    ({ status, mainImageWidth }: Json) => status === 'LISTED' && mainImageWidth > 0,
  ).length;
}

test.each([
  ['products', 'salesCount'],
  ['shops', 'totalSales'],
])('%s sorted by sales begin with what sells best', async (type, field) => {
  const call = await backend.as();
  const { data } = await call(`GET /search?q=tee&type=${type}&sort=sales`);
  const sales: number[] = data[type].items.map((item: Json) => item[field]);
  expect(new Set(sales).size).toBeGreaterThan(2);
  expect(sales).toEqual(sales.toSorted((one, other) => other - one));
});

test.each(['en', 'zh-Hans', 'zh-Hant'])(
  'whatever is suggested in %s finds something',
  async (language) => {
    const call = await backend.as('linxi');
    const suggestions = [...'abcdefghijklmnopqrstuvwxyz'].map((q) => `suggest?limit=999&q=${q}`);
    const answers = await Promise.all(
      ['hot', 'history', ...suggestions].map((path) =>
        call(`GET /search/${path}`, undefined, { 'Accept-Language': language }),
      ),
    );
    const offered = answers.flatMap(({ data }) => data.items.map(({ keyword }: Json) => keyword));
    const keywords = [...new Set<string>(offered)];
    expect(keywords.length).toBeGreaterThan(100);
    const counts = await Promise.all(keywords.map(countOf));
    expect(keywords.filter((_, index) => counts[index] === 0)).toEqual([]);
  },
);

test.each([
  'cats',
  '猫',
  '貓咪',
  'T-shirt',
  'tshirts',
  'T恤',
  'T 恤',
  'mug',
  '马克杯',
  'watermelon',
  '西瓜',
  '奶茶',
])('"%s" finds products and works that show one', async (keyword) => {
  const call = await backend.as();
  const { data } = await call(`GET /gallery/search/works?q=${encodeURIComponent(keyword)}`);
  expect(Math.min(await countOf(keyword), data.works.length)).toBeGreaterThan(0);
});

test('the history has the words that somebody typed, in every language', async () => {
  const call = await backend.as('linxi');
  await call(`GET /search?type=products&q=${encodeURIComponent('锦鲤')}`);
  for (const language of ['en', 'zh-Hans', 'zh-Hant']) {
    const { data } = await call('GET /search/history', undefined, { 'Accept-Language': language });
    expect(data.items[0].keyword).toBe('锦鲤');
  }
});

test('words may be written together, and all of them count', async () => {
  const [apart, together] = await Promise.all(['猫 马克杯', '猫的马克杯'].map(countOf));
  expect(together).toBe(apart);
  expect(together).toBeGreaterThan(0);
  expect(together).toBeLessThan(await countOf('马克杯'));
});
