import { cutText, isUpTo } from './text-length';

test('a limit counts like a text field', () => {
  expect(isUpTo(2)('😀')).toBe(true);
  expect(isUpTo(2)('😀a')).toBe(false);
});

test.each([
  ['short', 9, 'short'],
  ['plain text', 5, 'plain'],
  ['ab😀', 3, 'ab'],
  ['ab😀', 4, 'ab😀'],
  ['a👨‍👩‍👧b', 9, 'a👨‍👩‍👧'],
  ['a👨‍👩‍👧b', 7, 'a'],
  ['a👍🏽', 3, 'a'],
  ['🇫🇷🇩🇪', 6, '🇫🇷'],
  ['e\u0301', 1, ''],
  ['❤️', 1, ''],
  ['一二三', 2, '一二'],
])('"%s" cut to %s is "%s"', (text, limit, cut) => {
  expect(cutText(text, limit)).toBe(cut);
});
