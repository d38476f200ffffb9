/** Questions in one bar of the progress, and in one stage. */
const QUIZ_SEGMENT_SIZE = 10;

export type Segment = { current: number; count: number; fill: number };

/** Which bar the question on show belongs to, and how full that bar is. It counts as done. */
export function segmentOf(index: number, total: number): Segment {
  const current = Math.floor(index / QUIZ_SEGMENT_SIZE);
  const start = current * QUIZ_SEGMENT_SIZE;
  const length = Math.min(QUIZ_SEGMENT_SIZE, total - start);
  // A total that does not fit the questions must not draw beyond the bar.
  const fill = length > 0 ? Math.min((index - start + 1) / length, 1) : 1;
  return { current, count: Math.max(Math.ceil(total / QUIZ_SEGMENT_SIZE), 0), fill };
}

export const stageOf = (index: number, stages: number): number =>
  Math.min(Math.floor(index / QUIZ_SEGMENT_SIZE), stages - 1);
