import Svg, { Path, Rect, type SvgProps } from 'react-native-svg';

export type AlipayIconProps = Omit<SvgProps, 'color'> & { size?: number | string; color?: string };

/** The strokes of the character that the logo shows, on a tile in the colour of the icon. */
const STROKES = [
  { d: 'M5.6 6.6H18.4M12 4.2V9.9M6.6 9.9H17.2', strokeWidth: 1.7 },
  { d: 'M16.2 10C14.9 14.6 11.2 17.9 7.9 17.9C5.9 17.9 4.7 16.8 4.7 15.4', strokeWidth: 1.7 },
  { d: 'M4.7 15.4C4.7 13.9 6 12.9 7.9 12.9C11.6 12.9 15.7 16 23.6 18.1', strokeWidth: 1.9 },
];

export function AlipayIcon({
  size,
  width = size,
  height = size,
  color = 'currentColor',
  ...props
}: AlipayIconProps) {
  return (
    <Svg width={width} height={height} color={color} viewBox="0 0 24 24" {...props}>
      <Rect width={24} height={24} rx={5} fill={color} />
      {STROKES.map((stroke) => (
        <Path key={stroke.d} fill="none" stroke="#FFFFFF" strokeLinecap="round" {...stroke} />
      ))}
    </Svg>
  );
}
