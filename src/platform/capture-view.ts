import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

export type CaptureFormat = 'png' | 'jpg';

/** Makes a picture file of a view as it is laid out, also of one outside the screen. */
export const captureView = (view: View, format: CaptureFormat): Promise<string> =>
  captureRef(view, { format, quality: format === 'png' ? 1 : 0.8, result: 'tmpfile' });
