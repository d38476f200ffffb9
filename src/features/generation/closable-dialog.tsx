/*
 * Shows any content as a dialog with a round close button under it. The caller owns the `open`
 * state: the dialog only reports a wish to change it through `onOpenChange`.
 */
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { type ReactNode, useEffect } from 'react';
import { Keyboard } from 'react-native';

import {
  Dialog,
  DialogClose,
  DialogOverlay,
  DialogPanel,
  DialogPortal,
  useRoomForDialog,
} from '@/components/ui/dialog';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';

type ClosableDialogProps = {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  accessibilityLabel: string;
  closeLabel: string;
  width: number;
  /** Without it, the card is as high as its content. */
  height?: number;
  testID?: string;
  children: ReactNode;
};

const CLOSE_BUTTON = 48;
const GAP = 16;

/** A card above the screen, with its cross below it, where the thumb is. */
export function ClosableDialog({ open, onOpenChange, ...props }: ClosableDialogProps) {
  return (
    <Dialog onOpenChange={onOpenChange} open={open}>
      <DialogPortal hostName="alerts">
        <DialogOverlay />
        <Card {...props} />
      </DialogPortal>
    </Dialog>
  );
}

function Card({
  accessibilityLabel,
  closeLabel,
  width,
  height,
  testID,
  children,
}: Omit<ClosableDialogProps, 'open' | 'onOpenChange'>) {
  // The button and the gap above it take 48 + 16 = 64 of the room for the dialog. Without
  // subtracting them, a high card would push the button out of that room.
  const maxHeight = useRoomForDialog() - CLOSE_BUTTON - GAP;
  // Runs once, when the card mounts, so a field inside that is focused later keeps its keyboard.
  useEffect(() => Keyboard.dismiss(), []);
  // The panel is transparent and `box-none`, so a touch beside the button is not caught by the
  // panel itself.
  return (
    <DialogPanel
      accessibilityLabel={accessibilityLabel}
      className="items-center self-center rounded-none bg-transparent p-0 shadow-none"
      pointerEvents="box-none"
      style={{ width }}
      testID={testID}
    >
      <Panel className="w-full overflow-hidden p-0" style={{ height, maxHeight }}>
        {children}
      </Panel>
      <DialogClose
        accessibilityLabel={closeLabel}
        className="size-12"
        size="icon"
        style={{ marginTop: GAP }}
        variant="secondary"
      >
        <Icon as={XIcon} size={20} />
      </DialogClose>
    </DialogPanel>
  );
}
