import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { Gradient } from '@/components/ui/gradient';
import { Image } from '@/components/ui/image';
import type { ImageDeliveryPreset } from '@/lib/image-delivery';

import artwork from '../../../assets/images/profile/profile-header-background.webp';

/** The artwork stands upright in its file, and is turned to lie across the banner. */
const ARTWORK = { width: 274, height: 548, top: -141 };
const BANNER_HEIGHT = 260;
/** A photo can be as light as the words on it. The app's own picture is dark enough. */
const PHOTO_SHADE = ['transparent', 'rgba(0,0,0,0.6)', 'rgba(0,0,0,0.6)'] as const;
const PHOTO_SHADE_STOPS = [0, 0.5, 1] as const;

type ProfileBannerProps = {
  uri?: string | null;
  imageDelivery: ImageDeliveryPreset;
  recyclingKey: string;
  /** What shades the picture, so that words on it can be read. */
  children: ReactNode;
};

/** Behind the upper part of a profile: its own picture, or the app's. */
export function ProfileBanner({ uri, imageDelivery, recyclingKey, children }: ProfileBannerProps) {
  const { width } = useWindowDimensions();
  return (
    <View className="absolute inset-x-0 top-0 overflow-hidden" style={styles.frame}>
      {uri ? (
        <>
          <Image
            accessible={false}
            containerStyle={StyleSheet.absoluteFill}
            imageDelivery={imageDelivery}
            recyclingKey={recyclingKey}
            source={uri}
            style={StyleSheet.absoluteFill}
          />
          <Gradient
            colors={PHOTO_SHADE}
            locations={PHOTO_SHADE_STOPS}
            style={StyleSheet.absoluteFill}
          />
        </>
      ) : (
        <Image
          accessible={false}
          imageDelivery="source"
          source={artwork}
          style={[styles.artwork, { left: (width - ARTWORK.width) / 2 }]}
          transition={0}
        />
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { height: BANNER_HEIGHT, pointerEvents: 'none' },
  artwork: { position: 'absolute', ...ARTWORK, transform: [{ rotate: '90deg' }] },
});
