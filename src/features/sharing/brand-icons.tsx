import { ApertureIcon } from 'phosphor-react-native/src/icons/Aperture';
import { StarIcon } from 'phosphor-react-native/src/icons/Star';
import Svg, { Path } from 'react-native-svg';

import type { BoxedGlyphProps } from '@/components/ui/icon';

export const WechatMomentsIcon = (props: BoxedGlyphProps) => (
  <ApertureIcon {...props} weight="fill" />
);
export const QZoneIcon = (props: BoxedGlyphProps) => <StarIcon {...props} weight="fill" />;

/** A penguin with a scarf. */
const QQ =
  'M12 2a5.6 5.6 0 0 0-5.6 5.6v2.3C5 11.8 3.8 14 3.8 16c0 1.5.6 1.7 1.7.1.3 1 .8 1.8 1.4 2.5-.9.4-1.5 1-1.5 1.7 0 1 1.7 1.5 3.6 1.5 1.2 0 2.3-.3 3-.7.7.4 1.8.7 3 .7 1.9 0 3.6-.5 3.6-1.5 0-.7-.6-1.3-1.5-1.7.6-.7 1.1-1.5 1.4-2.5 1.1 1.6 1.7 1.4 1.7-.1 0-2-1.2-4.2-2.6-6.1V7.6A5.6 5.6 0 0 0 12 2Zm-5 9.3c3.2 1.5 6.8 1.5 10 0l.4 1.3c-1.3.7-2.7 1.1-4.1 1.3-2.3.3-4.6-.1-6.7-1.3Z';
/** An eye, and two waves that go out from it. */
const WEIBO =
  'M10.2 9.2c-1.5-1.1-7.2 3-7.2 6.5 0 2.7 3.2 4.5 6.8 4.5 4.4 0 7.7-2.3 7.7-5 0-1.6-1.2-2.6-2.6-3 .6-1.7-1.3-3-4.3-1.6.2-.6.1-1.1-.4-1.4Zm-.6 3.2c2.7-.2 4.9 1 5 2.7.1 1.6-2 3.2-4.7 3.4-2.7.2-4.9-1-5-2.7-.1-1.6 2-3.2 4.7-3.4Zm-.5 1.6a1.9 1.9 0 1 0 .1 3.8 1.9 1.9 0 0 0-.1-3.8ZM15 4.2a6 6 0 0 1 5.8 7.8l-1.5-.5A4.4 4.4 0 0 0 15 5.8Zm.1 3a3 3 0 0 1 2.9 3.9l-1.4-.5a1.5 1.5 0 0 0-1.5-1.9Z';

const drawing = (path: string) =>
  function BrandIcon({
    size,
    width = size,
    height = size,
    color = 'currentColor',
  }: BoxedGlyphProps) {
    return (
      <Svg color={color} height={height} viewBox="0 0 24 24" width={width}>
        <Path d={path} fill={color} fillRule="evenodd" />
      </Svg>
    );
  };

export const QqIcon = drawing(QQ);
export const WeiboIcon = drawing(WEIBO);
