import type { AccessibilityState } from 'react-native';

/** The same state as `aria-` properties: the browser build understands no others. */
export const ariaState = ({ disabled, selected, checked, busy, expanded }: AccessibilityState) => ({
  'aria-disabled': disabled,
  'aria-selected': selected,
  'aria-checked': checked,
  'aria-busy': busy,
  'aria-expanded': expanded,
});

/**
 * What is read after the name, for a control that has a value only now and then. Without an empty one
 * in its place, Android goes on reading the last value, or forgets the name as well.
 */
export const ariaValue = (text: string | false | null | undefined) => ({
  'aria-valuetext': text || '',
});
