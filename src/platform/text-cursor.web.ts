/**
 * Reads the cursor from the input element, or takes the text's end when `selectionEnd` is null.
 */
export const cursorOf: typeof import('./text-cursor').cursorOf = ({ nativeEvent }) =>
  (nativeEvent.target as unknown as HTMLInputElement).selectionEnd ?? nativeEvent.text.length;
