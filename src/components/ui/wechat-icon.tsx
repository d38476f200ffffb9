/*
 * Draws two speech bubbles with eyes as a single SVG path. Under the even-odd rule, an eye inside
 * a bubble becomes a hole, so one colour is enough.
 */
import Svg, { Path, type SvgProps } from 'react-native-svg';

/**
 * A circle made of two half arcs, since an arc that ends where it starts draws nothing. `eye(123,
 * 218, 24.5)` starts at x 98.5, goes 49 right and 49 back.
 */
const eye = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`;

/** Two speech bubbles; the larger one leaves a gap around the smaller. */
const LOGO = [
  'M366.7 245.2A183.5 150 0 1 0 59.4 372.7L58.6 432Q58.6 441 66.5 437L137 407.9A183.5 150 0 0 0 196.9 412.7A165 138 0 0 1 366.7 245.2Z',
  eye(123, 218, 24.5),
  eye(247, 218, 24.5),
  'M463 475.9A154 127 0 1 0 410.7 502.3L456 525.5Q463.5 529 463.5 520.5Z',
  eye(306, 342, 20.5),
  eye(409, 343, 20.5),
].join('');

export type WechatIconProps = Omit<SvgProps, 'color'> & { size?: number | string; color?: string };

export function WechatIcon({
  size,
  width = size,
  height = size,
  color = 'currentColor',
  ...props
}: WechatIconProps) {
  return (
    <Svg width={width} height={height} color={color} viewBox="0 57 518 536" {...props}>
      <Path d={LOGO} fill={color} fillRule="evenodd" />
    </Svg>
  );
}
