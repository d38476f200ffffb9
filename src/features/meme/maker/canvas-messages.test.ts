import {
  buildDispatchScript,
  buildHydrationScript,
  ExportAssembler,
  parseInboundMessage,
} from './canvas-messages';

/** Runs a script as a page would, and gives what the page heard and posted. */
function runInPage(script: string) {
  const heard: unknown[] = [];
  const posted: string[] = [];
  class MessageEvent {
    constructor(
      readonly type: string,
      readonly options: { data: string },
    ) {}
  }
  const window = {
    dispatchEvent: (event: MessageEvent) =>
      heard.push([event.type, JSON.parse(event.options.data)]),
    ReactNativeWebView: { postMessage: (text: string) => posted.push(text) },
  };
  const names = ['window', 'MessageEvent', 'requestAnimationFrame'];
  new Function(...names, script)(window, MessageEvent, (draw: () => void) => draw());
  return { heard, posted };
}

test('any text reaches the page as it was written', () => {
  const text = `"it's" \\ </script>\n\u2028\u2029 \${x} \`🫠`;
  const script = buildDispatchScript({ type: 'setSlots', values: { top: text } });
  expect(script).not.toMatch(/[\u2028\u2029]/);
  expect(runInPage(script).heard).toEqual([
    ['message', { type: 'setSlots', values: { top: text } }],
  ]);
});

test('a page that was filled says so, and the answer is taken', () => {
  const { heard, posted } = runInPage(buildHydrationScript({ top: 'hi' }, 'hydration-3'));
  expect(heard).toEqual([
    ['message', { type: 'setSlots', values: { top: 'hi' } }],
    ['message', { type: 'setEditMode', on: true }],
  ]);
  expect(posted.map(parseInboundMessage)).toEqual([
    { type: 'hydrated', hydrationId: 'hydration-3' },
  ]);
});

test.each([
  ['{', false],
  ['null', false],
  ['5', false],
  ['[]', false],
  ['{}', false],
  ['{"type":5}', false],
  ['{"type":"constructor"}', false],
  ['{"type":"setSlots","values":{}}', false],
  ['{"type":"hydrated"}', false],
  ['{"type":"hydrated","hydrationId":1}', false],
  ['{"type":"ready"}', true],
])('of what a page posts, %s is taken: %s', (text, isTaken) => {
  expect(parseInboundMessage(text) !== null).toBe(isTaken);
});

type Piece = [index: unknown, text: unknown];
test.each<[string, unknown, Piece[], string | null]>([
  [
    'in any order',
    3,
    [
      [2, 'c'],
      [0, 'a'],
      [1, 'b'],
    ],
    'abc',
  ],
  [
    'the later of two',
    1,
    [
      [0, 'a'],
      [0, 'b'],
    ],
    'b',
  ],
  ['an empty one', 1, [[0, '']], ''],
  ['one missing', 2, [[0, 'a']], null],
  [
    'none of its places',
    1,
    [
      [-1, 'a'],
      [1, 'b'],
      ['length', 9],
      [0.5, 'c'],
    ],
    null,
  ],
  ['no text', 1, [[0, undefined]], null],
  ['too many', 257, [[0, 'a']], null],
  ['a number as text', '1', [[0, 'a']], null],
  ['none', 0, [], null],
])('pieces of a picture: %s', (_case, total, pieces, expected) => {
  const assembler = new ExportAssembler('exp-1', total as number, { width: 1, height: 1 });
  for (const [index, text] of pieces) assembler.addChunk(index as number, text as string);
  expect(assembler.finish()).toBe(expected);
});
