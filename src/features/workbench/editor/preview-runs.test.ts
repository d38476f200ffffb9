import type { SkImage } from '@shopify/react-native-skia';

import { createPreviewRuns, type PreviewJob } from './preview-runs';

const runs = createPreviewRuns(() => {});
const release = jest.fn();
const image = { width: () => 0, height: () => 0, dispose: release } as unknown as SkImage;
const capture = jest.fn((): SkImage | null => image);
const job = (signature: string): PreviewJob => ({
  ...{ signature, capture, sources: [], printAspect: 1, proof: { darken: 0 }, maxLongEdge: 100 },
});
const later = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

beforeAll(() => jest.useFakeTimers());
beforeEach(() => {
  runs.stop();
  jest.clearAllMocks();
});

test('an edit that changes nothing starts no run, but a press does', async () => {
  runs.update(job('a'));
  await later();
  runs.update(job('a'));
  await later();
  expect(capture).toHaveBeenCalledTimes(1);
  runs.start(job('a'));
  await later();
  expect(capture).toHaveBeenCalledTimes(2);
});

test('a run ends with the next one, and lets its picture go', async () => {
  runs.start(job('a'));
  runs.start(job('b'));
  await later();
  expect(release).toHaveBeenCalledTimes(2);
});

test('a canvas that is not ready is asked again, but not for ever', async () => {
  capture.mockReturnValueOnce(null);
  runs.update(job('a'));
  await later(200);
  expect(capture).toHaveBeenCalledTimes(2);

  capture.mockReturnValue(null);
  runs.update(job('b'));
  await later(60_000);
  expect(capture).toHaveBeenCalledTimes(2 + 16);
  // The next edit tries anew, though the design is the same.
  runs.update(job('b'));
  expect(capture).toHaveBeenCalledTimes(2 + 16 + 1);
});
