import type { TextInputChangeEvent } from 'react-native';

/** Where the cursor stands behind what was typed just now. */
export function cursorOf({ nativeEvent }: TextInputChangeEvent): number {
  // The types do not tell that Android sends it along.
  const { text, selection } = nativeEvent as typeof nativeEvent & { selection?: { end: number } };
  return selection?.end ?? text.length;
}
