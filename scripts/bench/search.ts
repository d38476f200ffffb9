import {
  type Comparison,
  jumpToStart,
  type Open,
  portion,
  rest,
  scroll,
  seeCards,
  slowDown,
} from './measure';

const RESULTS = { list: 'search-products', card: 'search-product-' };

/** All results are loaded and seen; the first of them are then timed. */
export function searchRow(app: Open, boxes: Open): Comparison {
  const name = 'Start of 900 search results scrolled, 95th percentile, ms';
  return {
    app: async () => {
      const page = await app('/search?q=tee');
      await slowDown(page, 1);
      await seeCards(page, RESULTS, 900);
      await jumpToStart(page, RESULTS.list);
      await slowDown(page, 4);
      await rest(page);
      const times = await scroll(page);
      await page.close();
      return { [name]: portion(times, 0.95) };
    },
    bare: async () => {
      const page = await boxes('/?boxes=1');
      const times = await scroll(page);
      await page.close();
      return { [name]: portion(times, 0.95) };
    },
  };
}
