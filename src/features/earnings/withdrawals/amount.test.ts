import { initI18n } from '@/lib/i18n/i18n';

import { amountProblem } from './amount';

beforeAll(initI18n);

test.each([
  ['', '0.00', null],
  ['.', '100.00', '金额要大于 0'],
  ['.5', '100.00', '金额要大于 0'],
  ['9.99', '100.00', '最少提现 ¥10.00'],
  ['9.99', '0.00', '最少提现 ¥10.00'],
  ['10', '10.00', null],
  ['10.01', '10.00', '最多可提现 ¥10.00'],
  ['99999999999999999999.01', '99999999999999999999.00', '最多可提现 ¥99999999999999999999.00'],
])('"%s" of %s: %s', (text, withdrawable, problem) => {
  expect(amountProblem(text, withdrawable)).toBe(problem);
});
