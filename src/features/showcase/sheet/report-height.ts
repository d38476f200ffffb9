import type { LayoutChangeEvent } from 'react-native';

/** Tells the sheet how tall a block has become. Before it is laid out, its height says nothing. */
export const reportHeight =
  (onHeight: ((height: number) => void) | undefined) =>
  ({ nativeEvent: { layout } }: LayoutChangeEvent): void => {
    if (Number.isFinite(layout.height) && layout.height > 0) onHeight?.(layout.height);
  };
