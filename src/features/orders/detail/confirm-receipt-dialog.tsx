import { useLingui } from '@lingui/react';

import { Button } from '@/components/ui/button';
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/components/ui/dialog';

type ConfirmReceiptDialogProps = {
  open: boolean;
  isPending: boolean;
  onOpenChange: (open: boolean) => void;
  onConfirm: () => void;
};

export function ConfirmReceiptDialog({
  open,
  isPending,
  onOpenChange,
  onConfirm,
}: ConfirmReceiptDialogProps) {
  const { _ } = useLingui();
  const confirm = _('ncopMC' /* Confirm receipt */);
  return (
    <Dialog onOpenChange={(next) => !isPending && onOpenChange(next)} open={open}>
      <DialogContent hideClose={isPending}>
        <DialogHeader>
          <DialogTitle>{confirm}</DialogTitle>
          <DialogDescription>
            {_('wwTFRU' /* Have you received everything? This can't be undone. */)}
          </DialogDescription>
        </DialogHeader>
        <DialogFooter className="flex-row">
          <Button
            className="flex-1"
            disabled={isPending}
            onPress={() => onOpenChange(false)}
            variant="outline"
          >
            {_('dpbv2W' /* Not yet */)}
          </Button>
          <Button
            accessibilityLabel={isPending ? _('z9Zqwu' /* Confirming receipt */) : confirm}
            accessibilityState={{ busy: isPending }}
            className="flex-1"
            disabled={isPending}
            onPress={onConfirm}
          >
            {isPending ? _('ClyxYg' /* Processing... */) : confirm}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  );
}
