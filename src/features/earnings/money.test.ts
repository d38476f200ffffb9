import { seededRandom } from '../../../backend/art/random';
import {
  compareMoney,
  fmtMoney,
  fmtMoneyWithComma,
  fmtPercent,
  moneySign,
  signedAmountPrefix,
} from './money';

test.each<[string | number | undefined, string]>([
  [undefined, '0.00'],
  ['', '0.00'],
  [' 7 ', '7.00'],
  ['007.5', '7.50'],
  ['+3', '3.00'],
  ['12.', '12.00'],
  ['12.349', '12.34'],
  ['-12.349', '-12.34'],
  ['-0', '-0.00'],
  [12.5, '12.50'],
  [1e21, '0.00'],
  ['.5', '0.00'],
  ['1,000', '0.00'],
  ['1e3', '0.00'],
  ['--1', '0.00'],
  ['12.3.4', '0.00'],
])('the amount %p is written %s', (amount, text) => {
  expect(fmtMoney(amount)).toBe(text);
});

test.each([
  ['1234567.891', '1,234,567.89'],
  ['-1000', '-1,000.00'],
  ['-999', '-999.00'],
])('%s is grouped as %s', (amount, text) => {
  expect(fmtMoneyWithComma(amount)).toBe(text);
});

test.each([
  ['0.009', 0, ''],
  ['-0.004', 0, ''],
  ['-0.01', -1, '-'],
  ['5', 1, '+'],
])('the sign of %s is %s', (amount, sign, prefix) => {
  expect(moneySign(amount)).toBe(sign);
  expect(signedAmountPrefix(amount)).toBe(prefix);
});

test.each([
  ['10', '10.00', 0],
  ['9.99', '10.00', -1],
  ['100', '99.99', 1],
  ['-5', '-10', 1],
  ['-0.001', '0', 0],
  ['0.01', '-0.01', 1],
  ['abc', '0', 0],
  ['10.001', '10', 0],
])('%s against %s is %s', (one, other, order) => {
  expect(compareMoney(one, other)).toBe(order);
});

test.each([
  ['0.3', 0, '30%'],
  ['1', 0, '100%'],
  ['0.155', 0, '16%'],
  ['0.12345', 2, '12.35%'],
  ['0.12345', 1, '12.3%'],
  ['0.995', 0, '100%'],
  ['0.99995', 2, '100.00%'],
  ['0.0005', 2, '0.05%'],
  ['0.00005', 2, '0.01%'],
  ['-0.125', 0, '-13%'],
  ['-0.004', 0, '0%'],
  ['+0.5', 0, '50%'],
  [undefined, 0, '0%'],
  ['abc', 2, '0%'],
  ['0.3', -1, '30%'],
])('the ratio %s with %s decimals is %s', (ratio, decimals, text) => {
  expect(fmtPercent(ratio, decimals)).toBe(text);
});

test('whatever whole numbers say of cents, the texts say too', () => {
  const random = seededRandom('cents');
  const write = (cents: bigint) => {
    const digits = String(cents < 0n ? -cents : cents).padStart(3, '0');
    return `${cents < 0n ? '-' : ''}${digits.slice(0, -2)}.${digits.slice(-2)}`;
  };
  const pick = () => BigInt(random.whole(-99_999, 99_999)) * 10n ** BigInt(random.whole(0, 9));
  for (let turn = 0; turn < 2000; turn += 1) {
    const [one, other] = [pick(), random.chance(0.5) ? pick() : BigInt(random.whole(-99, 99))];
    expect(fmtMoney(write(one))).toBe(write(one));
    expect(compareMoney(write(one), write(other))).toBe(one === other ? 0 : one > other ? 1 : -1);
  }
});
