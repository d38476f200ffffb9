import { View } from 'react-native';

import appIcon from '../../../../assets/images/icon.png';
import { POSTER_GREYS } from './brand-mark';
import { PosterImage } from './poster';
import { QrCode } from './qr-code';

/** The code of a poster of this width, in its frame and with the app's icon in the middle. */
export function PosterCode({ value, width }: { value: string; width: number }) {
  const side = 0.16 * width;
  const logo = 0.28 * side;
  return (
    <View
      style={{
        padding: 0.01 * width,
        borderRadius: 0.02 * width,
        borderWidth: 1,
        borderColor: POSTER_GREYS.frame,
        backgroundColor: POSTER_GREYS.surface,
      }}
    >
      <QrCode clear={0.35} size={side} value={value}>
        <PosterImage source={appIcon} style={{ width: logo, height: logo, borderRadius: 3 }} />
      </QrCode>
    </View>
  );
}
