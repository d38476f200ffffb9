import { useState } from 'react';

import { cn } from './class-names';
import { Image, type ImageProps } from './image';

type TileImageProps = Omit<ImageProps, 'className' | 'containerClassName' | 'containerStyle'>;

/**
 * A picture that fills its tile. Black and white lettering can both be read on the grey that shows where
 * the picture is clear. A tile that waits for its first picture is not grey yet.
 */
export function TileImage({ onDisplay, ...props }: TileImageProps) {
  const [hasShown, setHasShown] = useState(false);
  return (
    <Image
      {...props}
      className={cn('size-full', hasShown ? 'bg-media-transparency' : 'bg-muted-surface')}
      onDisplay={() => {
        setHasShown(true);
        onDisplay?.();
      }}
    />
  );
}
