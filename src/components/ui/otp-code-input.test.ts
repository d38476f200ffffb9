import { readPastedCode } from './otp-code-input';

test.each([
  ['the code alone', '', ' 483 920 ', '483920'],
  ['the whole message', '', '[Parvelo] 483920 is your code, valid for 5 minutes', '483920'],
  ['a number before the code', '', '10690 to 13800138000: 483920', '483920'],
  ['behind digits typed earlier', '12', '12483920', '483920'],
  ['in two groups, behind a digit', '4', '4483 920', '483920'],
  ['in a field that still holds the last code', '111111', '111111483920', '483920'],
  ['filled in by the system, which replaces what was typed', '48', '483920', '483920'],
])('a pasted code is found: %s', (_case, typed, text, code) => {
  expect(readPastedCode(text, typed, 6)).toBe(code);
});
