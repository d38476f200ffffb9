import { createSnapMotion } from './snap-motion';

type Step = (motion: ReturnType<typeof createSnapMotion>) => unknown;

const touch: Step = (motion) => motion.touch();
const release: Step = (motion) => motion.release();
const rest =
  (index: number): Step =>
  (motion) =>
    motion.rest(index);

test.each<[string, Step[], last: number | null]>([
  ['a drag ends where the content rests', [touch, release, rest(2)], 2],
  ['a drag back to the start is a rest as well', [touch, release, rest(0)], 0],
  ['while the finger holds the content, nothing rests', [touch, rest(1)], null],
  ['a stop on the way of a longer scroll is no rest', [(m) => m.glide(4), rest(2)], null],
  ['the scroll ends where it was sent', [(m) => m.glide(4), rest(2), rest(4)], 4],
  ['a drag takes over from a scroll', [(m) => m.glide(4), touch, release, rest(1)], 1],
  ['a jump has no rest of its own', [(m) => m.jump(3), rest(3)], null],
  ['a jump ends a drag that never did', [touch, (m) => m.jump(0), (m) => m.glide(1), rest(1)], 1],
])('%s', (_case, steps, last) => {
  const motion = createSnapMotion(0);
  expect(steps.map((step) => step(motion)).at(-1)).toBe(last);
});
