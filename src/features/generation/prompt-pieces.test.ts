import { cutPromptText } from './prompt-pieces';

test.each([
  ['一二三四五六七', ['一二', '三四', '五六', '七']],
  ['，正面半身像，粗线条，', ['，', '正面', '半身', '像，', '粗线', '条，']],
  [' a portrait,  bold', [' ', 'a ', 'portrait,  ', 'bold']],
  ['ab中 😀😀中', ['ab', '中 ', '😀😀', '中']],
  ['end.\n\n  next \r\nlast', ['end.', '\n\n  ', 'next \r', '\n', 'last']],
])('%j', (text, pieces) => {
  expect(cutPromptText(text)).toEqual(pieces);
});

test('a long prompt is cut at once', () => {
  const start = performance.now();
  cutPromptText(`${'你好，'.repeat(2000)}${' '.repeat(20_000)}${'\n'.repeat(20_000)}`);
  expect(performance.now() - start).toBeLessThan(500);
});
