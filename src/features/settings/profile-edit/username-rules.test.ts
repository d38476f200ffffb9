import { validateUsernameFormat } from './username-rules';

test.each([
  ['abc_12', null],
  ['Lin_Xi_2024_abc', null],
  ['abcde', 'format'],
  ['abcdefghijklmnop', 'format'],
  ['lin-xi1', 'format'],
  ['lin xi1', 'format'],
  ['linxié', 'format'],
  ['abc_12\n', 'format'],
  ['123456', 'no-letter'],
  ['______', 'no-letter'],
])('%j: %s', (username, fault) => {
  expect(validateUsernameFormat(username)).toBe(fault);
});
