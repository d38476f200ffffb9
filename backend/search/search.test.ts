import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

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
