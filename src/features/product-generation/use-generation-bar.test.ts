import { act, renderHook } from '@testing-library/react-native';

import type { GenerationStatus } from '@/features/quick-design/design-document';

import { countUpload, resetUploads } from './upload-counter';
import { useGenerationBar } from './use-generation-bar';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wait = (ms: number) => act(async () => jest.advanceTimersByTime(ms));

test('the bar of another try begins anew, and then follows its own uploads', async () => {
  resetUploads(4);
  [1, 2, 3, 4].forEach(countUpload);
  const { result, rerender } = await renderHook(
    ({ status }: { status: GenerationStatus }) => useGenerationBar(status),
    { initialProps: { status: 'idle' as GenerationStatus } },
  );
  const percent = () => result.current.percent.get();
  await wait(1000);
  expect(percent()).toBeLessThan(5);

  await act(async () => resetUploads(4));
  await rerender({ status: 'uploading-effects' });
  await act(async () => countUpload());
  await wait(1000);
  expect(percent()).toBeGreaterThanOrEqual(35);
  expect(percent()).toBeLessThan(36);
});
