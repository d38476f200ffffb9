import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut, ZoomIn, ZoomOut } from 'react-native-reanimated';

import { cn } from '@/components/ui/class-names';
import { useOpenOverlay, useScreenReaderFocus, WITHIN_WINDOW } from '@/components/ui/open-overlays';
import { useScreenFocus } from '@/components/ui/screen-focus';
import { Portal } from '@/components/ui/portal';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { useBusyRun } from '@/lib/one-run';

/** Dismissed is whatever closes a pop-up without a choice. */
export type CampaignPopupAction = 'PRIMARY_CTA' | 'SECONDARY_CTA' | 'DISMISSED';

type Controls = {
  /** No answer may be given now. */
  disabled: boolean;
  requestAction: (action: CampaignPopupAction) => unknown;
};

type CampaignPopupShellProps = {
  accessibilityLabel: string;
  /** Until the promise that it gives has ended, no other answer is taken. */
  onAction: (action: CampaignPopupAction) => unknown;
  /** What a press beside the content answers. */
  backdropAction?: CampaignPopupAction;
  scrimClassName?: string;
  children: (controls: Controls) => ReactNode;
};

const SCRIM_MOTION = {
  entering: FadeIn.duration(MOTION_TOKENS.transition),
  exiting: FadeOut.duration(MOTION_TOKENS.pressOut),
};
const PANEL_MOTION = { entering: ZoomIn.duration(360), exiting: ZoomOut.duration(180) };

/** The frame of a campaign pop-up, above the whole app. It takes one answer at a time. */
export function CampaignPopupShell({
  accessibilityLabel,
  onAction,
  backdropAction = 'DISMISSED',
  scrimClassName,
  children,
}: CampaignPopupShellProps) {
  const [requestAction, disabled] = useBusyRun(async (action: CampaignPopupAction) =>
    onAction(action),
  );
  // Another screen can cover the one that asks, as after a tap on a notification.
  const isFocused = useScreenFocus();
  const dismiss = () => void requestAction('DISMISSED');
  const panel = useScreenReaderFocus(useOpenOverlay('creator-growth-popups', isFocused, dismiss));

  if (!isFocused) return null;
  return (
    <Portal hostName="creator-growth-popups">
      <View
        accessibilityViewIsModal
        importantForAccessibility="yes"
        style={StyleSheet.absoluteFill}
      >
        <Animated.View
          {...SCRIM_MOTION}
          className={cn('bg-overlay-scrim', scrimClassName)}
          style={StyleSheet.absoluteFill}
          testID="creator-growth-popup-scrim"
        />
        <Pressable
          accessible={false}
          aria-hidden
          disabled={disabled}
          importantForAccessibility="no"
          onPress={() => requestAction(backdropAction)}
          style={StyleSheet.absoluteFill}
          tabIndex={-1}
          testID="creator-growth-popup-backdrop"
        />
        <Animated.View
          {...PANEL_MOTION}
          ref={panel}
          accessibilityLabel={accessibilityLabel}
          className="overflow-hidden"
          pointerEvents="box-none"
          role="alert"
          style={WITHIN_WINDOW}
          testID="creator-growth-popup-panel"
        >
          {children({ disabled, requestAction })}
        </Animated.View>
      </View>
    </Portal>
  );
}
