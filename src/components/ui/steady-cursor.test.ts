import { cleanAmount } from '@/lib/money';
import { formatTypedPhone } from '@/lib/phone-number';

import { rewrittenCursor } from './steady-cursor';

// "|" is the cursor.
test.each([
  ['a digit that begins the next group', formatTypedPhone, '1391| 3456 78', '139 1|345 678'],
  ['a digit within a group', formatTypedPhone, '139 12|345 678', '139 12|34 5678'],
  ['a digit that was deleted behind a space', formatTypedPhone, '139 |345 678', '139| 3456 78'],
  [
    'a pasted number with its country code',
    formatTypedPhone,
    '+86 139-1234-5678|',
    '139 1234 5678|',
  ],
  ['a number that was full already', formatTypedPhone, '139 1234 56789|', '139 1234 5678|'],
  ['a comma in an amount', cleanAmount, '1,|234', '1|234'],
  ['a third decimal', cleanAmount, '12.35|4', '12.35|'],
  ['a pasted amount', cleanAmount, '¥12|', '12|'],
])('the cursor stays behind %s', (_case, rewrite, typed, shown) => {
  const text = typed.replace('|', '');
  const cursor = rewrittenCursor(text, typed.indexOf('|'), rewrite);
  const rewritten = rewrite(text);
  expect(`${rewritten.slice(0, cursor)}|${rewritten.slice(cursor)}`).toBe(shown);
});
