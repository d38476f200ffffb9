import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Beyond that, a tall picture would not fit into the phone's largest bitmap. */
const DETAIL = 2;

type DetailedBoxProps = { width: number; height: number; children: ReactNode };

/**
 * Fills a parent of this size with a picture that can be enlarged. Android decodes a picture for the
 * size of its view, so the view is larger than the parent, and drawn smaller.
 */
export const DetailedBox = ({ width, height, children }: DetailedBoxProps) => (
  <View
    className="absolute"
    style={{
      left: (width * (1 - DETAIL)) / 2,
      top: (height * (1 - DETAIL)) / 2,
      width: width * DETAIL,
      height: height * DETAIL,
      transform: [{ scale: 1 / DETAIL }],
    }}
  >
    {children}
  </View>
);
