import type { AccessibilityState } from 'react-native';

/** The same state as `aria-` properties: the browser build understands no others. */
export const ariaState = ({ disabled, selected, checked, busy, expanded }: AccessibilityState) => ({
  'aria-disabled': disabled,
  'aria-selected': selected,
  'aria-checked': checked,
  'aria-busy': busy,
  'aria-expanded': expanded,
});
