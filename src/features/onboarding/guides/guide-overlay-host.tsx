/*
 * Connects the guide store to the screen. The host hands the store a callback that saves
 * completions for the present viewer, pauses it while something else is in front, and mounts the
 * overlay only while a guide is active. The overlay polls the anchor's position, shifts it into
 * its own coordinates, and gives the result to the mask, the gesture and the hint. Dismissing the
 * hint finishes the guide, which the store reports back through the callback.
 */
import { useLingui } from '@lingui/react';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useHasOpenOverlay } from '@/components/ui/open-overlays';
import { Portal } from '@/components/ui/portal';
import { getViewerId } from '@/data/session';
import { useIsInFront } from '@/lib/app-in-front';

import { GestureIndicator } from './gesture-indicator';
import { useCreatorGrowthPopupActive } from '../campaigns/growth-popup-flag';
import { GuideHint } from './guide-hint';
import { useGuideStore } from './guide-store';
import { GUIDES } from './guide-table';
import { recordGuideCompleted } from '../onboarding-state';
import { SpotlightMask } from './spotlight-mask';

const FOLLOW_MS = 250;

/** Shows the present guide over all screens, and records those that are completed. */
export function GuideOverlayHost() {
  useEffect(() => {
    const { setOnCompleted, setPaused } = useGuideStore.getState();
    setOnCompleted((key) => {
      const userId = getViewerId();
      if (userId) recordGuideCompleted(userId, key);
    });
    return () => {
      setOnCompleted(null);
      setPaused(false);
    };
  }, []);

  const isPopupActive = useCreatorGrowthPopupActive();
  const isInFront = useIsInFront();
  // Sheets lie below the mask, which would take the presses on their buttons.
  const isCovered = useHasOpenOverlay();
  const isPaused = isPopupActive || !isInFront || isCovered;
  // Pausing clears the active guide and puts it back in the queue, so the overlay goes away
  // without the guide being recorded.
  useEffect(() => useGuideStore.getState().setPaused(isPaused), [isPaused]);

  // Kept for the next guide, which begins before its overlay has been measured.
  const [origin, setOrigin] = useState<Origin>({ x: 0, y: 0 });
  // A component of its own, so that a moving anchor renders nothing but the overlay again.
  const isActive = useGuideStore(({ active }) => active !== null);
  return isActive && <GuideOverlay onMeasure={setOrigin} origin={origin} />;
}

type Origin = { x: number; y: number };
type GuideOverlayProps = { origin: Origin; onMeasure: (origin: Origin) => void };

function GuideOverlay({ origin, onMeasure }: GuideOverlayProps) {
  const { _ } = useLingui();
  const { top: topInset } = useSafeAreaInsets();
  const active = useGuideStore((state) => state.active);
  const root = useRef<View>(null);
  // Changes with the guide or its step but not when the anchor moves, so following the anchor
  // neither restarts the timer nor replays the entrance of the hint, which has this as its key.
  const position = active && `${active.key} ${active.stepIndex}`;
  useEffect(() => {
    // The store holds a way to measure the anchor but gets no news of its moves, so it is asked to
    // measure again four times a second.
    const follow = () => void useGuideStore.getState().refreshActiveRect();
    const timer = setInterval(follow, FOLLOW_MS);
    return () => clearInterval(timer);
  }, [position]);

  const { steps } = active ? GUIDES[active.key] : { steps: [] };
  const step = active && steps[active.stepIndex];
  if (!step) return null;
  const findOrigin = () =>
    root.current?.measureInWindow((x, y) => {
      // `onMeasure` sets state in the host, so an unchanged origin is left out to spare a render.
      const isKnown = x === origin.x && y === origin.y;
      if (Number.isFinite(x) && Number.isFinite(y) && !isKnown) onMeasure({ x, y });
    });
  const { width, height } = active.rect;
  // Anchors are measured in the window, but the mask and hint are placed inside the overlay. With
  // the overlay at y 24, an anchor at y 100 is drawn at 76.
  const rect = { x: active.rect.x - origin.x, y: active.rect.y - origin.y, width, height };
  return (
    <Portal hostName="guide-overlay">
      <View
        ref={root}
        collapsable={false}
        onLayout={findOrigin}
        pointerEvents="box-none"
        style={StyleSheet.absoluteFill}
      >
        <SpotlightMask rect={rect} />
        <GestureIndicator gesture={step.gesture} rect={rect} />
        <GuideHint
          key={position}
          body={_(step.body)}
          holeBottom={rect.y + height}
          holeTop={rect.y}
          onDismiss={() => useGuideStore.getState().finishActive()}
          stepLabel={steps.length > 1 ? `${active.stepIndex + 1}/${steps.length}` : undefined}
          title={_(step.title)}
          topInset={topInset}
        />
      </View>
    </Portal>
  );
}
