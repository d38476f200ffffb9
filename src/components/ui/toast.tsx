import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { FadeInDown, FadeOutDown } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useIsInFront } from '@/lib/app-in-front';
import { i18n } from '@/lib/i18n/i18n';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { useKeyboardMetrics } from '@/platform/keyboard';

import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { LiveRegion } from './live-region';
import { useSlide } from './parts/motion';
import { Portal } from './portal';
import { MOTION_TOKENS } from './tokens';
import { Typography } from './typography';

const PRESETS = {
  success: { icon: CheckCircleIcon, className: 'text-success' },
  error: { icon: WarningCircleIcon, className: 'text-destructive' },
  info: { icon: InfoIcon, className: 'text-icon-secondary' },
} as const;

export type ToastOptions = {
  text: string;
  preset?: keyof typeof PRESETS;
  /** In place of the preset's; null for none. */
  icon?: IconGlyph | null;
  /** In milliseconds. */
  duration?: number;
};

const DEFAULT_DURATION = 2000;
/** Earlier ones make room, and come back if they still have time. */
const MOST_AT_ONCE = 3;
const MARGIN = 16;
/** Keeps clear of the tab bar. */
const HEIGHT_ABOVE_EDGE = 60;

let showInHost: ((options: ToastOptions) => void) | undefined;

const HUSH_MS = 1000;
let hushedAt: number | null = null;

/** For what explains by itself why something failed: whoever hears of the failure now adds nothing. */
export function hushErrors(): void {
  hushedAt = steadyNow();
}

/** Shows a short notice above everything; what lies under it can be used as before. */
export function showToast(options: string | ToastOptions): void {
  const toast = typeof options === 'string' ? { text: options } : options;
  if (toast.preset !== 'error' || !isWithin(hushedAt, HUSH_MS)) showInHost?.(toast);
}

export const showError = (text: string, duration?: number): void =>
  showToast({ text, preset: 'error', duration });

export function showComingSoon(): void {
  showToast({ text: i18n._('a4Ta_V' /* Coming soon */), icon: null });
}

type ShownToast = ToastOptions & { id: number };

export function ToastHost() {
  const [toasts, setToasts] = useState<ShownToast[]>([]);
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardMetrics();
  const lastId = useRef(0);

  useEffect(() => {
    const show = (options: ToastOptions) => {
      const id = ++lastId.current;
      setToasts((shown) => [...shown, { ...options, id }]);
    };
    showInHost = show;
    return () => {
      if (showInHost === show) showInHost = undefined;
    };
  }, []);

  const bottom = keyboard.visible
    ? keyboard.height + MARGIN
    : Math.max(insets.bottom, MARGIN) + HEIGHT_ABOVE_EDGE;
  return (
    <Portal hostName="toasts">
      <LiveRegion
        pointerEvents="none"
        className="items-center justify-end gap-2"
        style={[StyleSheet.absoluteFill, { paddingHorizontal: MARGIN, paddingBottom: bottom }]}
      >
        {toasts.map((toast, index) => (
          <Toast
            {...toast}
            isCovered={index < toasts.length - MOST_AT_ONCE}
            key={toast.id}
            onEnd={() => setToasts((shown) => shown.filter(({ id }) => id !== toast.id))}
          />
        ))}
      </LiveRegion>
    </Portal>
  );
}

type ToastProps = ToastOptions & { isCovered: boolean; onEnd: () => void };

function Toast({
  text,
  preset = 'success',
  icon = PRESETS[preset].icon,
  duration = DEFAULT_DURATION,
  isCovered,
  onEnd,
}: ToastProps) {
  const isInFront = useIsInFront();
  const slide = useSlide();
  const end = useEffectEvent(onEnd);
  // What ended while another app was in front is told to those who come back.
  useEffect(() => {
    if (!isInFront) return;
    const timer = setTimeout(end, duration);
    return () => clearTimeout(timer);
  }, [isInFront, duration]);
  if (isCovered) return null;
  return (
    <Animated.View
      entering={FadeInDown.duration(MOTION_TOKENS.transition)}
      exiting={FadeOutDown.duration(MOTION_TOKENS.pressOut)}
      layout={slide}
      accessibilityLabel={text}
      className="max-w-full flex-row items-center gap-2 rounded-full border border-border bg-card px-5 py-3"
    >
      {icon && <Icon as={icon} size={16} className={cn('shrink-0', PRESETS[preset].className)} />}
      <Typography numberOfLines={2} className="shrink text-sm font-medium text-foreground">
        {text}
      </Typography>
    </Animated.View>
  );
}
