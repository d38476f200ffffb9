/*
 * Runs price summaries as a server might send them through the schema and then through the label
 * function, with 20 as the plain price. A row therefore covers both what the parser tolerates and
 * the choice between summary and plain price.
 */
import { changeLocale } from '@/lib/i18n/i18n';

import { cardPriceLabels, priceSummarySchema } from './card-price';

// The plus sign is a translated message, so a language has to be active before labels are built.
beforeAll(() => changeLocale('en'));

const display = { amount: 12.5, isFrom: true };
const good = { version: 1, status: 'OK', display, listPrice: { min: 19.99 } };
const plain = ['20', null];

test.each<[string, unknown, (string | null)[]]>([
  ['the lowest of several prices, and the list price', good, ['12.5+', '19.99+']],
  ['one price', { ...good, display: { amount: 12, isFrom: 'true' } }, ['12', '19.99']],
  ['a list price that is no higher', { ...good, listPrice: { min: 12.5 } }, ['12.5+', null]],
  ['a broken list price', { ...good, listPrice: { min: '19' } }, ['12.5+', null]],
  ['a free product', { ...good, status: 'BASE_ONLY', display: { amount: 0 } }, ['0', '19.99']],
  ['a later version', { ...good, version: 2 }, plain],
  ['another status', { ...good, status: 'STALE' }, plain],
  ['a negative amount', { ...good, display: { amount: -1 } }, plain],
  ['no amount', { ...good, display: {} }, plain],
  ['no summary', undefined, plain],
])('a card shows %s', (_case, summary, expected) => {
  const labels = cardPriceLabels(priceSummarySchema.parse(summary), 20);
  expect([labels.priceLabel, labels.originalPriceLabel]).toEqual(expected);
});
