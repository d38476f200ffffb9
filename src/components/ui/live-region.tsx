import { View, type ViewProps } from 'react-native';

/**
 * A part of the screen that is read out whenever it changes. What can be focused by itself is left out
 * of it, so a control takes `aria-live` itself, as a text does.
 */
export const LiveRegion = (props: ViewProps) => (
  // Android has no views that only lay out.
  <View aria-live="polite" collapsable={false} {...props} />
);
