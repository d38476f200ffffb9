import { getCompletionCatchUpTargets, getUploadProgressPercent } from './generation-progress';

test.each([
  [0, 0, 15],
  [3, 4, 75],
  [5, 4, 95],
  [2, 3, 68],
  [NaN, 4, 15],
])('%d of %d uploads', (completed, total, percent) => {
  expect(getUploadProgressPercent(completed, total)).toBe(percent);
});

test('the bar passes the stops that are ahead of it', () => {
  expect(getCompletionCatchUpTargets(94.9)).toEqual([95, 99, 100]);
  expect(getCompletionCatchUpTargets(100)).toEqual([]);
});
