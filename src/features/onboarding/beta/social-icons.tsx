import Svg, { Path, type SvgProps } from 'react-native-svg';

const NOTE =
  'M12.6 2H16C16.3 4.5 17.9 6.2 20.5 6.4V9.8C18.9 9.8 17.3 9.3 16 8.4V15.4A6.3 6.3 0 1 1 10.5 9.1V12.6' +
  'A2.9 2.9 0 1 0 12.6 15.4Z';
const BOOK =
  'M2.5 5.5C2.5 4.7 3.1 4 4 4H9.6C10.8 4 11.7 4.5 12 5.4C12.3 4.5 13.2 4 14.4 4H20C20.9 4 21.5 4.7 21.5 5.5' +
  'V17C21.5 17.8 20.9 18.5 20 18.5H14.8C13.4 18.5 12.5 19 12 20.2C11.5 19 10.6 18.5 9.2 18.5H4C3.1 18.5 2.5 17.8 2.5 17Z' +
  'M5.3 7.6V9.2H9.7V7.6ZM5.3 11.1V12.7H9.7V11.1ZM14.3 7.6V9.2H18.7V7.6ZM14.3 11.1V12.7H18.7V11.1Z';

export type SocialIconProps = Omit<SvgProps, 'color'> & { size?: number | string; color?: string };

function Glyph({
  size,
  width = size,
  height = size,
  color = 'currentColor',
  d,
  ...props
}: SocialIconProps & { d: string }) {
  return (
    <Svg color={color} height={height} viewBox="0 0 24 24" width={width} {...props}>
      <Path d={d} fill={color} fillRule="evenodd" />
    </Svg>
  );
}

export const DouyinIcon = (props: SocialIconProps) => <Glyph d={NOTE} {...props} />;
export const XiaohongshuIcon = (props: SocialIconProps) => <Glyph d={BOOK} {...props} />;
