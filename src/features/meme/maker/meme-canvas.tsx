import { useLingui } from '@lingui/react';
import { type Ref, useEffect, useEffectEvent, useImperativeHandle } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  FadeOut,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { LoadError } from '@/components/ui/load-error';
import { Skeleton } from '@/components/ui/skeleton';
import { showError, showToast } from '@/components/ui/toast';
import { API_ORIGIN } from '@/lib/config';
import { WebView } from '@/platform/web-view';

import type { SlotValues } from '../schema';
import { isOwnPage } from './canvas-address';
import type { CanvasExchange, CanvasStatus } from './canvas-exchange';
import type { CanvasSlot, ImageSize } from './canvas-messages';
import { useMemeCanvas } from './use-meme-canvas';

export type MemeCanvasHandle = Pick<CanvasExchange, 'exportImage'>;

type MemeCanvasProps = {
  ref?: Ref<MemeCanvasHandle>;
  canvasUrl: string;
  slotValues: SlotValues;
  onSlotTapped: (key: string, value: string) => void;
  onSlotsReady: (slots: CanvasSlot[]) => void;
  onExported: (uri: string, size: ImageSize) => void;
  onStatusChange: (status: CanvasStatus) => void;
};

const REVEAL = { duration: 200 };
/** Not 0: a page that cannot be seen may get no frames, and would never say that it has drawn. */
const HIDDEN = 0.01;

/** The page of a template, which draws the texts and turns them into a picture. */
export function MemeCanvas({
  ref,
  canvasUrl,
  slotValues,
  onSlotTapped,
  onSlotsReady,
  onExported,
  onStatusChange,
}: MemeCanvasProps) {
  const { _ } = useLingui();
  const { exchange, status, runtimeReady, slots, url, reloadKey } = useMemeCanvas(canvasUrl, {
    onSlotTapped,
    onExported,
    onError: (message) =>
      showError(
        message || _('FwhNIi' /* Something went wrong with the canvas. Please try again. */),
      ),
    onProtocolTooNew: () =>
      showToast({
        text: _('WpmFyN' /* Update the app to get everything out of this template */),
        preset: 'info',
      }),
  });
  useImperativeHandle(ref, () => ({ exportImage: exchange.exportImage }), [exchange]);

  // The order of these effects counts when several values change at once: the page gets its texts
  // before the maker hears that it is ready.
  useEffect(() => {
    if (runtimeReady && status === 'loading') exchange.hydrate(slotValues);
  }, [exchange, runtimeReady, status, slotValues]);

  const opacity = useSharedValue(HIDDEN);
  const reportSlots = useEffectEvent(onSlotsReady);
  useEffect(() => {
    if (status !== 'ready') return;
    opacity.set(withTiming(1, REVEAL));
    reportSlots(slots);
  }, [opacity, status, slots]);

  useEffect(() => {
    if (status === 'ready') exchange.setSlotValues(slotValues);
  }, [exchange, status, slotValues]);

  const reportStatus = useEffectEvent(onStatusChange);
  useEffect(() => reportStatus(status), [status]);

  useEffect(() => {
    if (status === 'loading') opacity.set(HIDDEN);
  }, [opacity, status, reloadKey]);

  useEffect(() => {
    if (canvasUrl !== exchange.getState().url) exchange.retry(canvasUrl);
  }, [exchange, canvasUrl]);

  const isForeign = !isOwnPage(url);
  useEffect(() => {
    if (isForeign) exchange.giveUp(reloadKey);
  }, [exchange, isForeign, reloadKey]);

  const visibility = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  const giveUp = () => exchange.giveUp(reloadKey);
  return (
    <View className="aspect-square w-full overflow-hidden">
      {status === 'error' ? (
        <View className="flex-1 items-center justify-center bg-card">
          <LoadError
            className="py-0"
            onRetry={() => exchange.retry()}
            retryLabel={_('YvXpzm' /* Try again */)}
            title={_('I-98oC' /* Couldn't load the canvas */)}
          />
        </View>
      ) : (
        <>
          {!isForeign && (
            <Animated.View style={[styles.page, visibility]}>
              <WebView
                key={reloadKey}
                ref={(page) => exchange.setPage(page)}
                allowedOrigins={OWN_ORIGINS}
                onKilled={giveUp}
                onMessage={({ text, origin }) => {
                  // Any frame inside the page can post; only our own pages are listened to.
                  if (origin === API_ORIGIN) exchange.handleMessage(text, reloadKey);
                }}
                scrollEnabled={false}
                url={url}
              />
            </Animated.View>
          )}
          {status === 'loading' && (
            // Taken away at once, it would let the light ground flash up.
            <Animated.View
              className="absolute inset-0 bg-card"
              exiting={FadeOut.duration(REVEAL.duration)}
            >
              <Skeleton className="size-full rounded-none" testID="meme-canvas-skeleton" />
            </Animated.View>
          )}
        </>
      )}
    </View>
  );
}

const OWN_ORIGINS = [API_ORIGIN];

const styles = StyleSheet.create({ page: { flex: 1 } });
