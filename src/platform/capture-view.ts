import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import { refuseHalf } from './encode-by-system';

export type CaptureFormat = 'png' | 'jpg';

/** Makes a picture file of a view as it is laid out, also of one outside the screen. */
export async function captureView(view: View, format: CaptureFormat): Promise<string> {
  const quality = format === 'png' ? 1 : 0.8;
  const uri = await captureRef(view, { format, quality, result: 'tmpfile' });
  await refuseHalf(uri, format);
  return uri;
}
