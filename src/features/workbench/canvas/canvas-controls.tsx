import { useLingui } from '@lingui/react';
import { ArrowsClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowsClockwise';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { type ReactNode, useEffect, useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import { Icon, type IconGlyph } from '@/components/ui/icon';
import { LateSpinner } from '@/components/ui/late-spinner';
import { usePastDoubleTap } from '@/components/ui/past-double-tap';
import { PillAction } from '@/components/ui/pill-action';
import { MINIMUM_TOUCH_TARGET } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { TouchShield } from '@/features/image-tools/editor-canvas-actions';
import { PRODUCT_ARTWORK_SOURCE_ID } from '@/features/quick-design/artwork';
import type { DesignInstance } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { Rect } from '@/features/quick-design/geometry';
import { pictureInBox, toPicture } from '@/features/quick-design/picture-place';

import { BADGE, controlPlaces } from './control-places';
import {
  type LivePattern,
  NO_PICTURE,
  type Pattern,
  type View as CanvasView,
} from './live-pattern';
import type { Size } from './pattern-motion';
import { mapCanvasRectToViewport } from './placement-presets';

type ControlsProps = {
  live: SharedValue<LivePattern>;
  view: SharedValue<CanvasView>;
  pattern: Pattern;
  canvas: Size;
};

/**
 * Follows the selected picture, however it is turned and zoomed. Give it a key for each picture: when
 * one was removed, the button of the next may lie where the finger still is.
 */
export function CanvasControls(props: ControlsProps) {
  const { _ } = useLingui();
  const isPastDoubleTap = usePastDoubleTap();
  const removeSelected = () => {
    if (!isPastDoubleTap()) return;
    const { selectedInstanceId, removeInstance } = useDesignStore.getState();
    if (selectedInstanceId) removeInstance(selectedInstanceId);
  };
  return (
    <>
      <Control {...props} control="remove" side={MINIMUM_TOUCH_TARGET}>
        <TouchShield>
          <Pressable
            accessibilityLabel={_('p2I6XE' /* Delete this image */)}
            className="size-12 items-center justify-center active:opacity-pressed"
            onPress={removeSelected}
            role="button"
            testID="product-pattern-delete"
          >
            <Badge icon={XIcon} />
          </Pressable>
        </TouchShield>
      </Control>
      {/* The canvas itself takes the finger that pulls here. */}
      <Control {...props} control="turn" isPassive side={BADGE}>
        <Badge icon={ArrowsClockwiseIcon} />
      </Control>
    </>
  );
}

const Badge = ({ icon }: { icon: IconGlyph }) => (
  <View className="size-7 items-center justify-center rounded-full border border-border bg-background shadow-sm">
    <Icon as={icon} className="text-muted-foreground" size={13} />
  </View>
);

type ControlProps = ControlsProps & {
  control: 'remove' | 'turn';
  side: number;
  isPassive?: boolean;
  children: ReactNode;
};

function Control({
  live,
  view,
  pattern,
  canvas,
  control,
  side,
  isPassive = false,
  children,
}: ControlProps) {
  const style = useAnimatedStyle(() => {
    const current = live.get();
    const picture = toPicture(current, pattern);
    const { x, y } = controlPlaces(picture, pattern.size, view.get(), canvas)[control];
    return {
      // In its first frame, it does not know yet where this picture lies.
      opacity: current.key === pattern.key ? 1 : 0,
      transform: [{ translateX: x - side / 2 }, { translateY: y - side / 2 }],
    };
  });
  return (
    <Animated.View
      className="absolute top-0 left-0"
      pointerEvents={isPassive ? 'none' : 'box-none'}
      style={style}
      testID={`product-pattern-${control}`}
    >
      {children}
    </Animated.View>
  );
}

/** The pictures of one side for a screen reader. Fingers find them on the canvas itself. */
export function LayerButtons({
  instances,
  view,
}: {
  instances: readonly DesignInstance[];
  view: SharedValue<CanvasView>;
}) {
  const { _ } = useLingui();
  const selectedId = useDesignStore(({ selectedInstanceId }) => selectedInstanceId);
  return instances.map((instance, index) => {
    const { id, scale, productArtwork } = instance;
    const picture = pictureInBox(productArtwork) ?? NO_PICTURE;
    const { translateX: x, translateY: y } = toPicture(instance, picture);
    const { width, height } = picture.size;
    return (
      <CanvasEmptyOverlay
        key={id}
        area={{ x, y, width: width * scale, height: height * scale }}
        view={view}
      >
        <Pressable
          accessibilityLabel={_('V0zN3b' /* Layer {selectedLayerNumber} */, {
            selectedLayerNumber: index + 1,
          })}
          aria-selected={id === selectedId}
          className="size-full"
          onPress={() => useDesignStore.getState().selectInstance(id)}
          pointerEvents="none"
          role="button"
        />
      </CanvasEmptyOverlay>
    );
  });
}

/** Lies over an area of the canvas and moves with it. Only its content takes touches. */
export function CanvasEmptyOverlay({
  area,
  view,
  children,
}: {
  area: Rect;
  view: SharedValue<CanvasView>;
  children: ReactNode;
}) {
  const style = useAnimatedStyle(() => {
    const { x, y, width, height } = mapCanvasRectToViewport(area, view.get());
    return { left: x, top: y, width, height };
  });
  return (
    <Animated.View className="absolute" pointerEvents="box-none" style={style}>
      <View className="flex-1 items-center justify-center" pointerEvents="box-none">
        {children}
      </View>
    </Animated.View>
  );
}

const PATIENCE_MS = 8000;

/** A spinner for what is on its way, and `late` in its place once that has taken too long. */
function Awaited({ late }: { late: ReactNode }) {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return isLate ? late : <LateSpinner />;
}

/**
 * Takes the place of a picture that has not loaded. If it never does, a cut-out, say, can give way to
 * the picture that it was made from, and that one can be deleted.
 */
export function UnseenPicture({ id, productArtwork: artwork }: DesignInstance) {
  const { _ } = useLingui();
  const isOriginal = artwork.selectedVariantId === PRODUCT_ARTWORK_SOURCE_ID;
  const showOriginal = () => {
    const original = { ...artwork, selectedVariantId: PRODUCT_ARTWORK_SOURCE_ID };
    useDesignStore.getState().setInstanceProductArtwork(id, original);
  };
  return (
    <Awaited
      late={
        <View className="items-center gap-2 rounded-media bg-card p-2">
          <Typography align="center" className="text-xs" color="muted">
            {_('wPl4cN' /* This image can't be opened */)}
          </Typography>
          {isOriginal ? (
            <PillAction
              accessibilityLabel={_('p2I6XE' /* Delete this image */)}
              onPress={() => useDesignStore.getState().removeInstance(id)}
            >
              {_('tGxdbR' /* Delete */)}
            </PillAction>
          ) : (
            <PillAction onPress={showOriginal}>{_('6k9NX1' /* Show original */)}</PillAction>
          )}
        </View>
      }
    />
  );
}

/** Stands for the product's photo. */
export function UnseenProduct({ hasPhoto }: { hasPhoto: boolean }) {
  const { _ } = useLingui();
  const failed = <Typography color="muted">{_('eJ7mKf' /* Template load failed */)}</Typography>;
  return (
    <View className="absolute inset-0 items-center justify-center">
      {hasPhoto ? <Awaited late={failed} /> : failed}
    </View>
  );
}
