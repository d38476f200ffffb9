import { useEffect } from 'react';
import { Keyboard, ScrollView, View } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';
import { create } from 'zustand';

import { i18n } from '@/lib/i18n/i18n';

import { Button, ButtonLabel } from './button';
import { cn } from './class-names';
import {
  Dialog,
  DialogDescription,
  DialogOverlay,
  DialogPanel,
  DialogPortal,
  DialogTitle,
  useRoomForDialog,
} from './dialog';
import { useLeaveWithScreen } from './leave-with-screen';
import { SIZE_TOKENS } from './tokens';

export type AlertAction = {
  label: string;
  style?: 'default' | 'cancel' | 'destructive';
  /** Runs once the alert has closed, so it may open the next one. */
  onPress?: () => void;
};

export type AlertOptions = {
  title: string;
  message?: string;
  actions: AlertAction[];
  /**
   * With false, only a button ends the alert, and "cancel" actions are not offered. All others also
   * end when another screen comes up.
   */
  cancelable?: boolean;
  /**
   * Runs once however the alert ends, after the action if there is one: by a button, by a
   * dismissal, because another alert takes its place, or because nothing can show it.
   */
  onEnd?: () => void;
};

const SCREEN_MARGIN = 48;
const PANEL_PADDING = 24;
const BUTTON_PADDING = 12;
const GAP = 12;

/** Lets the panel fade before the next step begins. */
const CLOSE_DELAY = 160;

type State = { alert: AlertOptions | null; isOpen: boolean };

const useAlert = create<State>()(() => ({ alert: null, isOpen: false }));
let hosts = 0;
let closing: ReturnType<typeof setTimeout> | undefined;

/** Gives back the alert that it replaces. */
function setAlert(alert: AlertOptions | null): AlertOptions | null {
  clearTimeout(closing);
  const previous = useAlert.getState().alert;
  useAlert.setState({ alert, isOpen: alert !== null });
  return previous;
}

/** Asks the user to confirm or choose. A new alert takes the place of one that is open. */
export function showAlert(options: AlertOptions): void {
  Keyboard.dismiss();
  const ended = hosts > 0 ? setAlert(options) : options;
  ended?.onEnd?.();
}

type Question = Pick<AlertOptions, 'title' | 'message' | 'onEnd'> & {
  /** What the button says that does it. */
  label: string;
  isDestructive?: boolean;
  /** In place of "Cancel". */
  cancelLabel?: string;
  onConfirm: () => void;
};

/** Asks before something is done, with a way out beside it. */
export function confirm({
  label,
  isDestructive,
  cancelLabel = i18n._('jxD-iQ' /* Cancel */),
  onConfirm,
  ...alert
}: Question): void {
  const style = isDestructive ? 'destructive' : 'default';
  showAlert({
    ...alert,
    actions: [
      { label: cancelLabel, style: 'cancel' },
      { label, style, onPress: onConfirm },
    ],
  });
}

function closeAlert(action?: AlertAction): void {
  clearTimeout(closing);
  useAlert.setState({ isOpen: false });
  closing = setTimeout(() => {
    const ended = setAlert(null);
    action?.onPress?.();
    ended?.onEnd?.();
  }, CLOSE_DELAY);
}

const isCancel = ({ style }: AlertAction) => style === 'cancel';

export function alertButtons({ actions, cancelable = true }: AlertOptions): AlertAction[] {
  const cancel = cancelable ? actions.filter(isCancel).slice(0, 1) : [];
  const buttons = [...cancel, ...actions.filter((action) => !isCancel(action))];
  // Without any button, nothing could end the alert.
  return buttons.length > 0 ? buttons : actions.slice(0, 1);
}

export function AlertDialogHost() {
  const { alert, isOpen } = useAlert();
  useEffect(() => {
    hosts += 1;
    return () => {
      hosts -= 1;
      if (hosts === 0) setAlert(null)?.onEnd?.();
    };
  }, []);

  // All that dialogs are made of is loaded with the first of them.
  return alert && <ShownAlert alert={alert} isOpen={isOpen} />;
}

function ShownAlert({ alert, isOpen }: { alert: AlertOptions; isOpen: boolean }) {
  const maxHeight = useRoomForDialog();
  const { title, message, actions, cancelable = true } = alert;
  const canDismiss = cancelable || actions.length === 0;
  const dismiss = () => closeAlert(actions.find(isCancel));
  useLeaveWithScreen(dismiss, isOpen && canDismiss);
  return (
    <Dialog
      open={isOpen}
      onOpenChange={(open) => {
        if (!open && canDismiss) dismiss();
      }}
    >
      <DialogPortal
        hostName="alerts"
        style={{ paddingHorizontal: SCREEN_MARGIN }}
        disableFullWindowOverlay
        unstable_accessibilityContainerViewIsModal
      >
        <DialogOverlay closeOnPress={canDismiss} testID="alert-dialog-overlay" />
        <View className="w-full max-w-dialog" testID="alert-dialog-frame">
          <DialogPanel
            accessibilityLabel={[title, message].filter(Boolean).join(', ')}
            accessibilityLiveRegion="polite"
            className="w-full rounded-2xl border border-border bg-card px-6 pt-6 pb-5 shadow-none"
            style={{ maxHeight }}
          >
            <DialogTitle className="pr-0 text-center text-base font-bold">{title}</DialogTitle>
            {!!message && (
              // Scrolls before it pushes the buttons off the screen.
              <ScrollView className="mt-2 grow-0">
                <DialogDescription className="text-center">{message}</DialogDescription>
              </ScrollView>
            )}
            <AlertButtons actions={alertButtons(alert)} />
          </DialogPanel>
        </View>
      </DialogPortal>
    </Dialog>
  );
}

const VARIANTS = { default: 'default', cancel: 'outline', destructive: 'destructive' } as const;

/** They share a row, or stand one above the other when a label needs more than its share. */
function AlertButtons({ actions }: { actions: AlertAction[] }) {
  const { width } = useSafeAreaFrame();
  const row = Math.min(width - 2 * SCREEN_MARGIN, SIZE_TOKENS.dialog) - 2 * PANEL_PADDING;
  const share = (row - GAP * (actions.length - 1)) / actions.length;
  const fit = actions.every(({ label }) => labelWidth(label) + 2 * BUTTON_PADDING <= share);
  return (
    <View className={cn('mt-5', fit ? 'flex-row' : 'flex-col-reverse')} style={{ gap: GAP }}>
      {actions.map((action, index) => (
        <Button
          key={index}
          variant={VARIANTS[action.style ?? 'default']}
          onPress={() => closeAlert(action)}
          className={cn(fit && 'flex-1', isCancel(action) && 'border-input')}
          style={{ paddingHorizontal: BUTTON_PADDING }}
        >
          <ButtonLabel
            numberOfLines={fit ? 1 : 2}
            className={cn('leading-6', isCancel(action) ? 'font-semibold' : 'font-bold')}
          >
            {action.label}
          </ButtonLabel>
        </Button>
      ))}
    </View>
  );
}

/** At the size that labels have with the largest font scale, on the safe side. */
function labelWidth(label: string): number {
  return [...label].reduce((width, letter) => width + (letter > '\u2e80' ? 18 : 10), 0);
}
