import { useLingui } from '@lingui/react';

import { PosterText } from './poster';

type BrandMarkProps = { wordSize: number; textSize: number; wordSpacing: number };

/** Who made the poster; its parts lie side by side in the caller's row. */
export function BrandMark({ wordSize, textSize, wordSpacing }: BrandMarkProps) {
  const { _ } = useLingui();
  return (
    <>
      <PosterText
        style={{
          fontSize: wordSize,
          fontWeight: '700',
          letterSpacing: wordSpacing,
          color: POSTER_GREYS.dark,
        }}
      >
        PARVELO
      </PosterText>
      <PosterText style={{ fontSize: textSize, color: POSTER_GREYS.light }}>·</PosterText>
      <PosterText style={{ fontSize: textSize, letterSpacing: 1, color: POSTER_GREYS.mid }}>
        {_('FJd72p' /* Made to order */)}
      </PosterText>
    </>
  );
}

/** Posters look the same in both themes, and outside the app. */
export const POSTER_GREYS = {
  ink: '#18181B',
  dark: '#404040',
  mid: '#737373',
  light: '#D4D4D4',
  frame: '#EEEEEE',
  surface: '#F8F8F8',
};
