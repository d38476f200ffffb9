/*
 * Drives the real store with invented anchors and checks which guide is active after each event.
 * Fake timers control the waits, `settle` lets pending promises finish, and `shown` does so before
 * it reads the active key. The cases cover order and priority, anchors that cannot be measured,
 * changes during a measurement, pauses, and the recording of completions.
 */
import { useGuideStore } from './guide-store';
import type { GuideKey } from './guide-table';

const first = useGuideStore.getInitialState();
const store = () => useGuideStore.getState();
const place = (x = 10) => ({ x, y: 10, width: 50, height: 50 });
const anchor = (key: GuideKey, measure = async () => place()) =>
  store().registerAnchor(key, measure);
const settle = () => jest.advanceTimersByTimeAsync(0);
const shown = async () => {
  await settle();
  return store().active?.key ?? null;
};

beforeEach(() => {
  jest.useFakeTimers();
  // The store is shared by the whole module, so its first state is put back for each test; `true`
  // replaces the state instead of merging.
  useGuideStore.setState(first, true);
});
afterEach(() => jest.useRealTimers());

test('guides come one after the other, by priority and only where their anchor is', async () => {
  anchor('qd-print-side');
  anchor('qd-pick-color');
  store().requestGuide('qd-adjust');
  store().requestGuide('qd-pick-color');
  // Arrives while the guide for colors is being measured. Its rank of 43 - 1000 = -957 beats 44,
  // so the store turns to it first.
  store().requestGuide('qd-print-side', { prioritized: true });
  expect(await shown()).toBe('qd-print-side');
  store().finishActive();
  expect(await shown()).toBe('qd-pick-color');
  anchor('qd-adjust');
  expect(await shown()).toBe('qd-pick-color');
  store().finishActive();
  expect(await shown()).toBe('qd-adjust');
});

test.each([
  ['gives no answer', () => new Promise<never>(() => {})],
  ['fails', () => Promise.reject(new Error())],
  ['is scrolled away', async () => place(5000)],
])('a guide whose anchor %s is left out, and the next one shows', async (_case, measure) => {
  const recorded = jest.fn();
  store().setOnCompleted(recorded);
  anchor('qd-upload', measure);
  anchor('qd-adjust');
  store().requestGuide('qd-upload');
  store().requestGuide('qd-adjust');
  // As long as the store's limit for a measurement, so the promise that never settles is given up
  // here.
  await jest.advanceTimersByTimeAsync(1000);
  expect(await shown()).toBe('qd-adjust');
  expect(store().pending).toEqual({});
  expect(recorded).not.toHaveBeenCalled();
});

test('what happens while an anchor is measured counts', async () => {
  let answer = (_rect: ReturnType<typeof place>) => {};
  anchor('qd-upload', () => new Promise((resolve) => (answer = resolve)));
  store().requestGuide('qd-upload');
  store().cancelRequest('qd-upload');
  answer(place());
  expect(await shown()).toBeNull();

  store().requestGuide('qd-upload');
  store().setPaused(true);
  // The pause ends this search but keeps the request, so the end of the pause measures anew and
  // puts a new resolver into `answer`.
  answer(place());
  expect(await shown()).toBeNull();
  store().setPaused(false);
  answer(place());
  expect(await shown()).toBe('qd-upload');
});

test('a pause takes the guide away, and brings it back where its anchor is by then', async () => {
  let x = 10;
  anchor('qd-adjust', async () => place(x));
  store().requestGuide('qd-adjust');
  expect(await shown()).toBe('qd-adjust');
  store().setPaused(true);
  expect(await shown()).toBeNull();
  x = 80;
  store().setPaused(false);
  await settle();
  expect(store().active?.rect.x).toBe(80);

  // From 80, a move to 81 is within the tolerance of 1 and is ignored, 82 is followed, and 5000 is
  // off screen, which leaves the last place standing.
  for (const [moved, followed] of [
    [81, 80],
    [82, 82],
    [5000, 82],
  ]) {
    x = moved!;
    await store().refreshActiveRect();
    expect(store().active?.rect.x).toBe(followed);
  }
});

test('a completed guide is recorded, whether it showed or not', async () => {
  const recorded = jest.fn();
  store().setOnCompleted(recorded);
  anchor('qd-adjust');
  store().requestGuide('qd-adjust');
  await settle();
  // Has no effect, as the active step points at another anchor.
  store().completeCurrentStep('qd-print-side');
  expect(await shown()).toBe('qd-adjust');
  store().completeCurrentStep('qd-adjust');
  expect(await shown()).toBeNull();
  store().completeGuide('qd-upload');
  expect(recorded.mock.calls).toEqual([['qd-adjust'], ['qd-upload']]);
});
