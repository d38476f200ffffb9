/*
 * Shows pictures that fill their box or fit inside it, pictures that cannot be found, and one that
 * is loaded again after trouble. The boxes have the same size, so differences come from the image
 * settings alone.
 */
import { ImageBrokenIcon } from 'phosphor-react-native/src/icons/ImageBroken';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { MISSING_PICTURE, sampleWork } from './sample-pictures';
import { State } from './state-section';

const BOX = 'size-24 rounded-media';

/**
 * One element made at load time and used by two images; `flex-1` lets it fill the box so that the
 * icon sits in the middle.
 */
const broken = (
  <View className="flex-1 items-center justify-center">
    <Icon as={ImageBrokenIcon} className="text-muted-foreground" />
  </View>
);

export function ImageStates() {
  return (
    <>
      <State name="Fills its box, or fits in whole">
        <View className="flex-row gap-2">
          <Image source={sampleWork(1)} imageDelivery="thumbnail" containerClassName={BOX} />
          <Image
            source={sampleWork(1)}
            imageDelivery="thumbnail"
            containerClassName={BOX}
            contentFit="contain"
          />
        </View>
      </State>
      <State name="Missing, without and with a fallback">
        <View className="flex-row gap-2">
          <Image source={MISSING_PICTURE} imageDelivery="thumbnail" containerClassName={BOX} />
          <Image
            source={MISSING_PICTURE}
            imageDelivery="thumbnail"
            containerClassName={BOX}
            fallback={broken}
          />
        </View>
      </State>
      <State name="Loaded again when it fails or stalls">
        <WatchedImage />
      </State>
    </>
  );
}

/**
 * The watchdog hears of loads and errors through the two callbacks and answers with an attempt
 * number. That number is part of the recycling key, so a new attempt gives the image a new key and
 * it starts afresh although the source is the same.
 */
function WatchedImage() {
  const source = sampleWork(2);
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(source);
  return (
    <Image
      source={source}
      imageDelivery="thumbnail"
      recyclingKey={`${source}#${attempt}`}
      containerClassName={BOX}
      fallback={broken}
      onLoad={onLoaded}
      onError={onErrored}
      accessibilityLabel="Watched picture"
    />
  );
}
