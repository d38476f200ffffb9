import { Group, Image } from '@shopify/react-native-skia';
import { useEffect, useLayoutEffect, useState } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

import type { HeldPicture } from '@/features/pictures/held-picture';
import { placedMatrix, SMOOTH } from '@/features/pictures/placed-picture';
import { useHeldPicture } from '@/features/pictures/use-held-picture';
import type { DesignInstance } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import { isPendingDefaultTransform } from '@/features/quick-design/geometry';
import { placeOf } from '@/features/quick-design/picture-place';

import { type HeldImages, layerKey } from './captures';
import type { LivePattern } from './live-pattern';

type InstanceLayerProps = {
  instance: DesignInstance;
  isShown: boolean;
  live: SharedValue<LivePattern>;
  onImagesChange: (change: (images: HeldImages) => HeldImages) => void;
};

/** One picture of the design. */
export function InstanceLayer({ instance, isShown, live, onImagesChange }: InstanceLayerProps) {
  const { id, imageUri, productArtwork } = instance;
  const held = useHeldPicture(imageUri);
  // A cut-out, say, takes the place of the picture once it is there.
  const [lastUri, setLastUri] = useState(imageUri);
  const last = useHeldPicture(lastUri);
  if (held && lastUri !== imageUri) setLastUri(imageUri);
  const shown = held ?? last;
  const layer = layerKey(instance);
  useEffect(() => {
    if (!held) return;
    onImagesChange((images) => new Map(images).set(layer, held));
    return () =>
      onImagesChange((images) => new Map([...images].filter(([other]) => other !== layer)));
  }, [held, layer, onImagesChange]);
  // Before the next frame, so that the frame around the picture takes on its shape together with it.
  useLayoutEffect(() => {
    if (!held) return;
    const { setArtworkBox, setDrawnSize } = useDesignStore.getState();
    // The first attempt to learn its size may have failed.
    if (imageUri === productArtwork.sourceUri) setArtworkBox(productArtwork.originUri, held);
    setDrawnSize(id, held);
  }, [held, id, imageUri, productArtwork]);
  if (!isShown || !shown || isPendingDefaultTransform(instance)) return null;
  return <PlacedLayer instance={instance} live={live} picture={shown} />;
}

type PlacedLayerProps = Pick<InstanceLayerProps, 'instance' | 'live'> & { picture: HeldPicture };

/**
 * Made once there is a place: a canvas begins with the value of the first render, and takes each
 * later one a frame after what was rendered with it.
 */
function PlacedLayer({ instance, live, picture }: PlacedLayerProps) {
  const { id, productArtwork } = instance;
  // The box of the picture itself, also for a cut-out, say, of another size.
  const box = productArtwork.box ?? { width: picture.width, height: picture.height };
  const { translateX, translateY, scale, rotation, flipX, flipY } = instance;
  const stored = { translateX, translateY, scale, rotation, flipX, flipY };
  // Fingers move the selected picture on the animation thread, without a React render.
  const matrix = useDerivedValue(() => {
    const current = live.get();
    return placedMatrix(placeOf(current.key === id ? current : stored, box), box);
  });
  return (
    <Group matrix={matrix}>
      <Image fit="contain" image={picture.image} sampling={SMOOTH} x={0} y={0} {...box} />
    </Group>
  );
}
