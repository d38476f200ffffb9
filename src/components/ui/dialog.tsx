import { useLingui } from '@lingui/react';
import { Dialog as KitDialog, useDialog } from 'heroui-native/dialog';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import {
  Children,
  cloneElement,
  type ComponentProps,
  createContext,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useContext,
  useEffect,
} from 'react';
import {
  type GestureResponderEvent,
  Keyboard,
  ScrollView,
  View,
  type ViewProps,
} from 'react-native';
import { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context';

import { useKeyboardMetrics } from '@/platform/keyboard';

import { Button, type ButtonProps, PillButtonsContext } from './button';
import { cn } from './class-names';
import { Icon } from './icon';
import { type OverlayLayer, useOpenOverlay, useScreenReaderFocus } from './open-overlays';
import { useScreenFocus } from './screen-focus';
import { usePastDoubleTap } from './past-double-tap';
import { useCarryScreen } from './portal';
import { MOTION_TOKENS } from './tokens';

// In the browser, the kit's own motion leaves the panel beside its place.
const PANEL_MOTION = {
  entering: FadeIn.duration(MOTION_TOKENS.transition),
  exiting: FadeOut.duration(MOTION_TOKENS.pressOut),
};

type DialogProps = Omit<ComponentProps<typeof KitDialog>, 'isOpen' | 'isDefaultOpen'> & {
  open?: boolean;
  defaultOpen?: boolean;
};

/** While another screen covers its own, as after a tap on a notification, it is away. */
export function Dialog({ open, defaultOpen, ...props }: DialogProps) {
  const isFocused = useScreenFocus();
  return <KitDialog isOpen={open && isFocused} isDefaultOpen={defaultOpen} {...props} />;
}

/** @later */
export const DialogTrigger = KitDialog.Trigger;

const LayerContext = createContext<OverlayLayer>('dialogs');

type DialogPortalProps = Omit<ComponentProps<typeof KitDialog.Portal>, 'forceMount'>;

/**
 * A dialog with a text field stands in the middle of what the keyboard leaves free. Its scrim goes
 * on under the keyboard, which uncovers it before it reports that it is gone.
 */
export function DialogPortal({ className, style, children, ...props }: DialogPortalProps) {
  const carryScreen = useCarryScreen();
  const keyboard = useKeyboardMetrics();
  return (
    <KitDialog.Portal
      className={cn('z-50 items-center p-2', className)}
      style={[keyboard.visible && { paddingBottom: keyboard.height }, style]}
      {...props}
    >
      <LayerContext value={props.hostName === 'alerts' ? 'alert-dialogs' : 'dialogs'}>
        {carryScreen(children)}
      </LayerContext>
    </KitDialog.Portal>
  );
}

type DialogOverlayProps = Omit<ComponentProps<typeof KitDialog.Overlay>, 'isCloseOnPress'> & {
  closeOnPress?: boolean;
};

export function DialogOverlay({
  closeOnPress = true,
  variant = 'default',
  className,
  onPress,
  ...props
}: DialogOverlayProps) {
  const { onOpenChange } = useDialog();
  const isPastDoubleTap = usePastDoubleTap();
  return (
    <KitDialog.Overlay
      // The screen reader closes a dialog by its buttons or the phone's own.
      importantForAccessibility="no"
      tabIndex={-1}
      isCloseOnPress={false}
      variant={variant}
      className={cn('bg-overlay-scrim', className)}
      onPress={(event) => {
        if (closeOnPress && isPastDoubleTap()) onOpenChange(false);
        onPress?.(event);
      }}
      {...props}
    />
  );
}

type DialogPanelProps = Omit<
  ComponentProps<typeof KitDialog.Content>,
  'accessibilityLabel' | 'animation' | 'background' | 'forceMount'
> & {
  /** What the dialog is about, which a screen reader says when it opens. */
  accessibilityLabel: string;
};

/** The bare card of a dialog, without its scrim and without a close button. */
export function DialogPanel({ isSwipeable = false, ...props }: DialogPanelProps) {
  const { isOpen, onOpenChange } = useDialog();
  const isTopmost = useOpenOverlay(useContext(LayerContext), isOpen, () => onOpenChange(false));
  const content = useScreenReaderFocus(isTopmost);
  return (
    <PillButtonsContext value={true}>
      <KitDialog.Content
        ref={content}
        animation={PANEL_MOTION}
        // The kit names it by its title, which not every dialog has.
        aria-labelledby={undefined}
        background={null}
        importantForAccessibility={isTopmost ? 'yes' : 'no-hide-descendants'}
        isSwipeable={isSwipeable}
        {...props}
      />
    </PillButtonsContext>
  );
}

/** What a dialog leaves free above and below. */
const MARGIN = 12;

/** The greatest height of a dialog, beside the system's bars and an open keyboard. */
export function useRoomForDialog(): number {
  const { height } = useSafeAreaFrame();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardMetrics();
  const below = keyboard.visible ? keyboard.height : insets.bottom;
  return height - insets.top - below - 2 * MARGIN;
}

type DialogContentProps = Omit<DialogPanelProps, 'children'> & {
  children?: ReactNode;
  /** Dialogs that belong above notifications, in the layer of the alerts, name "alerts". */
  portalHost?: string;
  closeOnOverlayPress?: boolean;
  hideClose?: boolean;
};

/** When it is higher than the screen, all but its `DialogFooter` scrolls. */
export function DialogContent({
  portalHost,
  closeOnOverlayPress = true,
  hideClose = false,
  className,
  style,
  children,
  ...props
}: DialogContentProps) {
  const { _ } = useLingui();
  const { isOpen } = useDialog();
  const maxHeight = useRoomForDialog();
  const parts = Children.toArray(children);
  const isFooter = (part: ReactNode) => isValidElement(part) && part.type === DialogFooter;
  useEffect(() => {
    if (isOpen) Keyboard.dismiss();
  }, [isOpen]);
  return (
    <DialogPortal hostName={portalHost}>
      <DialogOverlay closeOnPress={closeOnOverlayPress} />
      <DialogPanel
        className={cn(
          'z-50 w-full gap-4 self-center rounded-card border border-border bg-card p-6 shadow-none sm:max-w-lg',
          className,
        )}
        style={[{ maxHeight }, style]}
        {...props}
      >
        <ScrollView
          alwaysBounceVertical={false}
          className="shrink grow-0"
          contentContainerClassName="gap-4"
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
        >
          {parts.filter((part) => !isFooter(part))}
        </ScrollView>
        {parts.filter(isFooter)}
        {!hideClose && (
          <DialogClose
            size="icon"
            hitSlop={12}
            accessibilityLabel={_('GS2Ofk' /* Close */)}
            className="absolute top-4 right-4 size-8"
          >
            <Icon as={XIcon} size={16} className="text-icon-secondary" />
          </DialogClose>
        )}
      </DialogPanel>
    </DialogPortal>
  );
}

type DialogCloseProps = ButtonProps & {
  /** The one child closes the dialog, in place of a button of its own. */
  asChild?: boolean;
};

export function DialogClose({
  asChild = false,
  disabled,
  onPress,
  children,
  ...props
}: DialogCloseProps) {
  const { onOpenChange } = useDialog();
  const closeThen = (ownPress: ButtonProps['onPress']) => (event: GestureResponderEvent) => {
    onOpenChange(false);
    ownPress?.(event);
    onPress?.(event);
  };
  if (!asChild) {
    return (
      <Button variant="ghost" disabled={disabled} onPress={closeThen(undefined)} {...props}>
        {children}
      </Button>
    );
  }
  const child = children as ReactElement<ButtonProps>;
  return cloneElement(child, {
    ...props,
    role: 'button',
    disabled: disabled ?? child.props.disabled,
    onPress: closeThen(child.props.onPress),
  });
}

const HeaderContext = createContext(false);

/** Centres its texts on a phone. */
export function DialogHeader({ className, ...props }: ViewProps) {
  return (
    <HeaderContext value>
      <View className={cn('gap-2', className)} {...props} />
    </HeaderContext>
  );
}

export function DialogFooter({ className, ...props }: ViewProps) {
  return (
    <View
      className={cn('flex-col-reverse gap-2 sm:flex-row sm:justify-end', className)}
      {...props}
    />
  );
}

/** Keeps clear of the close button in the corner. */
export function DialogTitle({ className, ...props }: ComponentProps<typeof KitDialog.Title>) {
  const isInHeader = useContext(HeaderContext);
  return (
    <KitDialog.Title
      className={cn(
        'pr-8 text-lg font-semibold text-foreground',
        isInHeader && 'px-8 text-center sm:pl-0 sm:text-left',
        className,
      )}
      {...props}
    />
  );
}

export function DialogDescription({
  className,
  ...props
}: ComponentProps<typeof KitDialog.Description>) {
  const isInHeader = useContext(HeaderContext);
  return (
    <KitDialog.Description
      className={cn(
        'text-sm text-muted-foreground',
        isInHeader && 'text-center sm:text-left',
        className,
      )}
      {...props}
    />
  );
}
