/*
 * Checks that a known status wins over the `isAiGenerated` flag, and that unknown values fall
 * through to the flag or to 'none'.
 */
import { resolveAiDisclosureStatus } from './ai-disclosure';

test.each([
  ['suspected', 'suspected'],
  ['generated', 'none'],
  [null, 'none'],
  [{ aiDisclosure: 'declared', isAiGenerated: true }, 'declared'],
  [{ aiDisclosure: { status: 'suspected' } }, 'suspected'],
  [{ aiDisclosure: { status: 'maybe' }, isAiGenerated: true }, 'confirmed'],
  [{ aiDisclosure: null, isAiGenerated: false }, 'none'],
])('%j counts as "%s"', (source, expected) => {
  expect(resolveAiDisclosureStatus(source)).toBe(expected);
});
