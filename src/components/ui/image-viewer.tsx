import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { SystemBars } from '@/platform/system-bars';

import { AppBarAction } from './app-bar';
import { Icon } from './icon';
import type { ImageProps } from './image';
import { useOpenOverlay, useScreenReaderFocus, WITHIN_WINDOW } from './open-overlays';
import { usePastDoubleTap } from './past-double-tap';
import { useScreenFocus } from './screen-focus';
import { ZoomableImage } from './parts/zoomable-image';
import { Portal } from './portal';
import { SnappingScroller, type SnappingScrollerHandle } from './snapping-scroller';
import { Typography } from './typography';

const FADE_IN_MS = 180;
const FADE_OUT_MS = 160;
const GONE_AFTER_MS = 180;
/** Pages this far from the one on screen are ready. */
const REACH = 3;

export type ImageViewerItem = { id: string; url: string };

type ImageViewerModalProps = {
  visible: boolean;
  images: ImageViewerItem[];
  /** Where it opens; a new value also leads there while it is open. */
  initialIndex: number;
  /** Asked for by the close button, a tap on the picture and the back button. */
  onClose: () => void;
  cachePolicy?: ImageProps['cachePolicy'];
  /** On the left of the top bar, for the picture on screen. */
  renderTopAccessory?: (index: number) => ReactNode;
  renderBottomBar?: (index: number) => ReactNode;
};

/**
 * Pictures over the whole screen, to page through and zoom. While another screen covers its own, as
 * after a tap on a notification, it is away.
 */
export function ImageViewerModal({ visible: isWanted, ...props }: ImageViewerModalProps) {
  const { _ } = useLingui();
  const visible = useScreenFocus() && isWanted;
  const [isDrawn, setIsDrawn] = useState(visible);
  if (visible && !isDrawn) setIsDrawn(true);
  const opacity = useSharedValue(visible ? 1 : 0);
  const isOpen = visible && props.images.length > 0;
  const overlay = useScreenReaderFocus(useOpenOverlay('image-viewer', isOpen, props.onClose));

  useEffect(() => {
    opacity.set(withTiming(visible ? 1 : 0, { duration: visible ? FADE_IN_MS : FADE_OUT_MS }));
    if (visible) return;
    const timer = setTimeout(() => setIsDrawn(false), GONE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [opacity, visible]);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.get() }));

  if (!isDrawn || props.images.length === 0) return null;
  return (
    <Portal hostName="image-viewer">
      <Animated.View
        className="bg-black"
        style={[StyleSheet.absoluteFill, fade]}
        pointerEvents={visible ? 'auto' : 'none'}
      >
        {visible && <SystemBars icons="light" />}
        <View
          ref={overlay}
          accessibilityLabel={_('kto9Mf' /* View image */)}
          collapsable={false}
          role="dialog"
          style={WITHIN_WINDOW}
        >
          <Pictures visible={visible} {...props} />
        </View>
      </Animated.View>
    </Portal>
  );
}

function Pictures({
  visible,
  images,
  initialIndex,
  onClose,
  cachePolicy,
  renderTopAccessory,
  renderBottomBar,
}: ImageViewerModalProps) {
  const { _ } = useLingui();
  const { width, height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const pages = useRef<SnappingScrollerHandle>(null);
  const holdsPages = useSharedValue(false);
  // The second tap of a double tap falls on the picture that comes up. The picture waits to see whether
  // a tap is one of two, so what counts is when it began.
  const isPastDoubleTap = usePastDoubleTap();
  const isOwnTap = useRef(true);

  const [start, setStart] = useState(initialIndex);
  const [shown, setShown] = useState({ id: images[initialIndex]?.id, index: initialIndex });
  // Callers may forget where it stood while it still fades away.
  if (visible && start !== initialIndex) {
    setStart(initialIndex);
    setShown({ id: images[initialIndex]?.id, index: initialIndex });
  }
  // The list may change meanwhile: the picture stays, or the next one takes its place.
  const found = images.findIndex(({ id }) => id === shown.id);
  const index = found >= 0 ? found : Math.min(shown.index, images.length - 1);
  useLayoutEffect(() => {
    pages.current?.scrollToIndex(index, { animated: false });
    // The picture before may have been zoomed.
    holdsPages.set(false);
  }, [holdsPages, index]);

  return (
    <>
      <View
        onTouchStart={() => {
          isOwnTap.current = isPastDoubleTap();
        }}
        style={styles.pages}
      >
        <SnappingScroller
          ref={pages}
          itemSize={width}
          initialIndex={index}
          reach={REACH}
          isHeld={holdsPages}
          onRest={(rested) => setShown({ id: images[rested]?.id, index: rested })}
          style={styles.pages}
          testID="image-viewer-pages"
        >
          {images.map(({ id, url }) => (
            <ZoomableImage
              key={id}
              uri={url}
              cachePolicy={cachePolicy}
              width={width}
              height={height}
              holdsPages={holdsPages}
              onTap={() => isOwnTap.current && onClose()}
            />
          ))}
        </SnappingScroller>
      </View>
      <View
        className="absolute inset-x-0 flex-row items-center justify-between px-4"
        style={{ top: insets.top + 8 }}
        pointerEvents="box-none"
      >
        <View className="flex-1" pointerEvents="box-none">
          {renderTopAccessory?.(index)}
        </View>
        <AppBarAction
          accessibilityLabel={_('GS2Ofk' /* Close */)}
          className="bg-media-scrim"
          onPress={onClose}
          testID="image-viewer-close-action"
        >
          <Icon as={XIcon} color="white" size={24} />
        </AppBarAction>
      </View>
      <View
        className="absolute inset-x-0 items-center"
        style={{ bottom: insets.bottom + (renderBottomBar ? 96 : 24) }}
        pointerEvents="none"
      >
        <View className="rounded-full bg-black/40 px-3 py-1">
          <Typography type="body-xs" className="text-white/85">
            {index + 1} / {images.length}
          </Typography>
        </View>
      </View>
      {renderBottomBar && (
        <View
          className="absolute inset-x-0 bottom-0"
          style={{ paddingBottom: Math.max(insets.bottom, 12) }}
          pointerEvents="box-none"
        >
          {renderBottomBar(index)}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({ pages: { flex: 1 } });
