import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { type QrLook, qrPath } from './qr-path';

type QrCodeProps = QrLook & {
  /** What a scanner reads. */
  value: string;
  size: number;
  color?: string;
  /** Stands in the clear middle. */
  children?: ReactNode;
};

/** Codes can always be read, also with a logo: a third of one may be missing. */
export const QrCode = ({ value, size, color = '#000000', children, ...look }: QrCodeProps) => (
  <View style={{ width: size, height: size }}>
    <Svg height={size} viewBox="0 0 1 1" width={size}>
      <Path d={qrPath(value, look)} fill={color} fillRule="evenodd" />
    </Svg>
    <View style={[StyleSheet.absoluteFill, styles.middle]}>{children}</View>
  </View>
);

const styles = StyleSheet.create({ middle: { alignItems: 'center', justifyContent: 'center' } });
