import { useEffect, useState } from 'react';
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useAnimatedReaction,
  useReducedMotion,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { MOTION_TOKENS } from '@/components/ui/tokens';
import type { GenerationStatus } from '@/features/quick-design/design-document';

import {
  ESTIMATED_GENERATION_DURATION_MS,
  GENERATION_PROGRESS_RANGES,
  GENERATION_VISUAL_PROGRESS_START,
  GENERATION_VISUAL_PROGRESS_TAIL,
  GENERATION_VISUAL_PROGRESS_TAIL_DURATION_MS,
  getCompletionCatchUpTargets,
  getGenerationProgress,
  getGenerationStepEntryPercent,
  getGenerationStepFromPercent,
  getUploadProgressPercent,
} from './generation-progress';
import { useUploadCounter } from './upload-counter';

const T = MOTION_TOKENS.transition;
const { uploading } = GENERATION_PROGRESS_RANGES;
/** The bar never stands still, and never claims what has not happened. */
const JUST_BEFORE = 0.1;

export const EASE = Easing.bezier(0.23, 1, 0.32, 1);
const ease = (to: number) =>
  withTiming(to, { duration: 2 * T, easing: EASE, reduceMotion: ReduceMotion.System });
const creep = (to: number, duration: number) =>
  withTiming(to, { duration, easing: Easing.linear, reduceMotion: ReduceMotion.System });
const creepToEndOfUploads = () =>
  creep(uploading.end - JUST_BEFORE, GENERATION_VISUAL_PROGRESS_TAIL_DURATION_MS);

/** What the bar does during a step while nothing is heard of the work. */
function courseOf(step: number, from: number) {
  if (step === 1) {
    return [creep(uploading.start - JUST_BEFORE, ESTIMATED_GENERATION_DURATION_MS / 6)];
  }
  if (step === 3) return [creep(GENERATION_VISUAL_PROGRESS_TAIL, 20 * T)];
  const almost = uploading.end - 5;
  const long = from < almost ? [creep(almost, ESTIMATED_GENERATION_DURATION_MS)] : [];
  return [...long, creepToEndOfUploads()];
}

/** The bar's percentage, which moves between the few things that are known. */
export function useGenerationBar(status: GenerationStatus) {
  const isStill = useReducedMotion();
  const { step, percent: known } = getGenerationProgress(status);
  const [isDone, hasFailed] = [status === 'done', status === 'error'];
  const percent = useSharedValue<number>(GENERATION_VISUAL_PROGRESS_START);
  const [hasArrived, setArrived] = useState(isDone);
  const [displayedStep, setDisplayedStep] = useState<number>(step);

  useEffect(() => {
    if (isStill) return;
    cancelAnimation(percent);
    const current = percent.get();
    if (hasFailed) {
      percent.set(0);
      return;
    }
    if (isDone) {
      const targets = getCompletionCatchUpTargets(current);
      if (targets.length > 0) {
        percent.set(withSequence(...targets.map((target) => creep(target, T))));
      }
      const timer = setTimeout(() => setArrived(true), targets.length * T);
      return () => clearTimeout(timer);
    }
    const from = Math.max(current, getGenerationStepEntryPercent(step));
    const course = courseOf(step, from);
    percent.set(withSequence(...(from > current ? [ease(from), ...course] : course)));
  }, [percent, isStill, isDone, hasFailed, step]);

  useEffect(() => {
    if (isStill) percent.set(known);
  }, [percent, isStill, known]);

  const { completed, total } = useUploadCounter();
  const isUploading = status === 'uploading-effects';
  useEffect(() => {
    // Before the first upload, the counter still shows those of the previous product.
    if (!isUploading || completed === 0) return;
    const counted = getUploadProgressPercent(completed, total);
    if (counted <= percent.get()) return;
    cancelAnimation(percent);
    if (isStill) percent.set(counted);
    else if (counted >= uploading.end) percent.set(ease(counted));
    else percent.set(withSequence(ease(counted), creepToEndOfUploads()));
  }, [percent, isStill, isUploading, completed, total]);

  useAnimatedReaction(
    () => getGenerationStepFromPercent(percent.get()),
    (now, before) => {
      if (now !== before) scheduleOnRN(setDisplayedStep, now);
    },
  );
  return { percent, displayedStep, isCompleted: isDone && (hasArrived || isStill) };
}
