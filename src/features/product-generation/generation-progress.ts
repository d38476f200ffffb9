import type { GenerationStatus } from '@/features/quick-design/design-document';

export const GENERATION_STAGE_COUNT = 3;
export const ESTIMATED_GENERATION_DURATION_MS = 60_000;

/** In percent of the whole. */
export const GENERATION_PROGRESS_RANGES = {
  preparing: { start: 0, end: 5 },
  rendering: { start: 5, end: 15 },
  uploading: { start: 15, end: 95 },
  finalizing: { start: 95, end: 100 },
} as const;

const { preparing, rendering, uploading } = GENERATION_PROGRESS_RANGES;
export const GENERATION_VISUAL_PROGRESS_START = preparing.start;
export const GENERATION_VISUAL_PROGRESS_TAIL = 99;
export const GENERATION_VISUAL_PROGRESS_TAIL_DURATION_MS = 180_000;
export const GENERATION_VISUAL_PROGRESS_STOPS = [
  rendering.end,
  uploading.end,
  GENERATION_VISUAL_PROGRESS_TAIL,
] as const;

const PROGRESS = {
  idle: { step: 1, percent: 0 },
  'uploading-meme': { step: 1, percent: 5 },
  'rendering-effects': { step: 1, percent: 10 },
  'uploading-effects': { step: 2, percent: 15 },
  'generating-factory': { step: 3, percent: 95 },
  'creating-product': { step: 3, percent: 97 },
  done: { step: 3, percent: 100 },
  error: { step: 1, percent: 0 },
} as const satisfies Record<GenerationStatus, { step: number; percent: number }>;

export const getGenerationProgress = (status: GenerationStatus) => PROGRESS[status];

export function getGenerationStepFromPercent(percent: number): number {
  'worklet';
  const [second, third] = GENERATION_VISUAL_PROGRESS_STOPS;
  return percent < second ? 1 : percent < third ? 2 : 3;
}

/** Where the bar stands when a step begins. */
export function getGenerationStepEntryPercent(step: number): number {
  'worklet';
  return GENERATION_VISUAL_PROGRESS_STOPS[step - 2] ?? GENERATION_VISUAL_PROGRESS_START;
}

/** What the bar still passes on its way to the end. */
export const getCompletionCatchUpTargets = (percent: number): number[] =>
  [...GENERATION_VISUAL_PROGRESS_STOPS, 100].filter((stop) => stop > percent);

export function getUploadProgressPercent(completed: number, total: number): number {
  if (!(total > 0) || !Number.isFinite(total)) return uploading.start;
  const done = Number.isFinite(completed) ? Math.min(Math.max(completed, 0), total) : 0;
  return Math.round(uploading.start + (done / total) * (uploading.end - uploading.start));
}
