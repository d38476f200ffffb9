/*
 * Drives the canvas exchange without a web view: a helper plays the page by feeding it JSON
 * messages, and collects the scripts it sends and the events it raises. The tests cover loading,
 * filling with texts, export whole or in pieces, time limits and late answers. Several depend on
 * ids that count up from one in each new exchange, such as `exp-1`.
 */
import { i18n } from '@/lib/i18n/i18n';
import { readFile } from '@/platform/files';

import { type CanvasExchange, createCanvasExchange } from './canvas-exchange';

const PICTURE = Buffer.from('a picture').toString('base64');
const SIZE = { width: 2400, height: 2400 };

/** A canvas whose page has been filled, unless told otherwise. */
function open({ isReady = true } = {}) {
  // Errors, addresses of written pictures and the protocol notice land in one list, so a test can
  // check both what was reported and that nothing else was.
  const exchange = createCanvasExchange('/one');
  const heard: unknown[] = [];
  exchange.setEvents({
    onError: (message) => heard.push(message),
    onExported: (uri) => heard.push(uri),
    onProtocolTooNew: () => heard.push('too new'),
  });
  const scripts: string[] = [];
  exchange.setPage({ runScript: (script) => scripts.push(script) });
  // The default key is read anew at each call, so after a retry a message comes from the current
  // page unless a test passes an older key.
  const say = (message: object, reloadKey = exchange.getState().reloadKey) =>
    exchange.handleMessage(JSON.stringify(message), reloadKey);
  // The order is needed: `hydrate` returns null until 'ready' has arrived, and the status turns to
  // ready only when the id it returned comes back.
  if (isReady) {
    say({ type: 'ready', slots: [] });
    say({ type: 'hydrated', hydrationId: exchange.hydrate({}) });
  }
  return { exchange, heard, scripts, say, status: () => exchange.getState().status };
}

/**
 * Waits one timer turn so that promises still under way can go on. It needs real timers.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 0));
// Has to come before the lookup below, which then yields the same text as the lookup in the
// exchange.
i18n.loadAndActivate({ locale: 'en', messages: {} });
const INCOMPLETE = i18n._('AvAXrP');

// Fake timers left on would keep `settle` in later tests from ever resolving.
afterEach(() => jest.useRealTimers());

test('a page that was left still speaks, and nobody takes it for the next one', () => {
  const { exchange, say, status } = open({ isReady: false });
  exchange.retry('/two');
  // The retry has raised the reload key from 0 to 1, so this message is dropped and `hydrate`
  // still finds no page to fill.
  say({ type: 'ready', slots: [] }, 0);
  expect(exchange.hydrate({})).toBeNull();
  say({ type: 'ready', slots: 'none' });
  expect(exchange.getState()).toMatchObject({ runtimeReady: true, slots: [], url: '/two' });
  expect(status()).toBe('loading');
});

test('a slot that the page describes badly can still be written, or is left out', () => {
  const { exchange, say } = open({ isReady: false });
  // Of the three entries only the last has a key. Its unusable `maxLen` falls back to 50 and its
  // missing fields to their defaults.
  say({ type: 'ready', slots: [null, { label: 'No key' }, { key: 'top', maxLen: 'many' }] });
  expect(exchange.getState().slots).toEqual([
    { key: 'top', label: '', value: '', maxLen: 50, required: false },
  ]);
});

test('only the last texts make the page ready', () => {
  const { exchange, say, status } = open({ isReady: false });
  say({ type: 'ready', slots: [], protocolVersion: 2 });
  const first = exchange.hydrate({ top: 'a' });
  const second = exchange.hydrate({ top: 'b' });
  // The second `hydrate` has replaced the awaited id, so this answer changes nothing.
  say({ type: 'hydrated', hydrationId: first });
  expect(status()).toBe('loading');
  say({ type: 'hydrated', hydrationId: second });
  expect(status()).toBe('ready');
});

test('a picture arrives in pieces, is written and handed over', async () => {
  const { exchange, say, heard, status } = open();
  const requestId = exchange.exportImage();
  // Refused because the status is already 'exporting'. The count does not rise, so the first
  // request stays the current one.
  expect(exchange.exportImage()).toBeNull();
  // Nothing collects pieces before 'exportedBegin', so this one is dropped and cannot spoil the
  // real piece 0.
  say({ type: 'exportedChunk', requestId, index: 0, data: 'early' });
  say({ type: 'exportedBegin', requestId, total: 2, ...SIZE });
  // Sent in reverse: the index, not the arrival, decides where a piece goes.
  say({ type: 'exportedChunk', requestId, index: 1, data: PICTURE.slice(5) });
  say({ type: 'exportedChunk', requestId, index: 0, data: PICTURE.slice(0, 5) });
  expect(status()).toBe('exporting');
  say({ type: 'exportedEnd', requestId });
  await settle();
  expect(status()).toBe('ready');
  expect(Buffer.from(await readFile(String(heard[0]))).toString()).toBe('a picture');
});

test('a page that has rested with the app gets its time for the picture anew', () => {
  jest.useFakeTimers();
  const { exchange, heard, status } = open();
  exchange.exportImage();
  // The timer fires only on the return.
  jest.setSystemTime(Date.now() + 300_000);
  // The clock has leapt 300 seconds ahead, yet when the timer fires the export goes on and gets
  // another 30 seconds before it fails.
  jest.advanceTimersByTime(30_000);
  expect(status()).toBe('exporting');
  jest.advanceTimersByTime(30_000);
  expect(heard).toEqual([INCOMPLETE]);
});

type Canvas = ReturnType<typeof open>;
test.each<[string, (canvas: Canvas, requestId: string | null) => void, unknown[]]>([
  [
    'a piece is missing',
    ({ say }, requestId) => {
      // Announces two pieces but sends one, so the end finds a gap even though that piece holds
      // the whole picture.
      say({ type: 'exportedBegin', requestId, total: 2, ...SIZE });
      say({ type: 'exportedChunk', requestId, index: 0, data: PICTURE });
      say({ type: 'exportedEnd', requestId });
    },
    [INCOMPLETE],
  ],
  ['it never began', ({ say }, requestId) => say({ type: 'exportedEnd', requestId }), [INCOMPLETE]],
  [
    'the page says why not',
    ({ say }, requestId) => say({ type: 'error', requestId, code: 'X', message: 'No ink' }),
    ['No ink'],
  ],
  [
    'it is no picture',
    ({ say }, requestId) => say({ type: 'exported', requestId, base64: '*', ...SIZE }),
    [i18n._('CduAIA')],
  ],
])('an export fails when %s, and the next one can begin', async (_case, act, expected) => {
  const canvas = open();
  act(canvas, canvas.exchange.exportImage());
  await settle();
  expect(canvas.heard).toEqual(expected);
  // A failed export frees the status without using up a number. Had the time limit ended it, the
  // count would have risen once more and this would be `exp-3`.
  expect(canvas.exchange.exportImage()).toBe('exp-2');
});

test('a page that falls silent does not keep the button busy for ever', () => {
  jest.useFakeTimers();
  const { exchange, say, heard, status } = open();
  const requestId = exchange.exportImage();
  jest.advanceTimersByTime(29_000);
  // A message for the current export starts the 30 seconds again. Begun at 29 s, the wait ends at
  // 59 s: still exporting at 58 s, failed one second later.
  say({ type: 'exportedBegin', requestId, total: 1, ...SIZE });
  jest.advanceTimersByTime(29_000);
  expect(status()).toBe('exporting');
  jest.advanceTimersByTime(1000);
  expect([status(), heard]).toEqual(['ready', [INCOMPLETE]]);
  // What comes after all is late.
  say({ type: 'exported', requestId, base64: PICTURE, ...SIZE });
  // The time limit has raised the count, so `exp-1` is no longer current and neither its picture
  // nor its error is reported.
  say({ type: 'error', requestId, code: 'X', message: 'Late' });
  expect(heard).toEqual([INCOMPLETE]);
});

test.each<[string, (exchange: CanvasExchange) => void]>([
  ['another template was chosen', (exchange) => exchange.retry('/two')],
  ['the screen was left', (exchange) => exchange.leave()],
  ['the system ended the page', (exchange) => exchange.giveUp(0)],
])('a picture that is written after %s goes to nobody', async (_case, act) => {
  const { exchange, say, heard } = open();
  say({ type: 'exported', requestId: exchange.exportImage(), base64: PICTURE, ...SIZE });
  // Runs while the picture is still being written. Each of the three acts raises the generation,
  // which the export compares after the write before it reports anything. `giveUp(0)` counts
  // because no reload has happened and the key is still 0.
  act(exchange);
  await settle();
  expect(heard).toEqual([]);
});
