import { useLingui } from '@lingui/react';

import { Button, ButtonLabel } from '@/components/ui/button';
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/components/ui/dialog';
import { Spinner } from '@/components/ui/spinner';

type CancelOrderDialogProps = {
  open: boolean;
  isPending: boolean;
  onOpenChange: (open: boolean) => void;
  onConfirm: () => void;
};

export function CancelOrderDialog({
  open,
  isPending,
  onOpenChange,
  onConfirm,
}: CancelOrderDialogProps) {
  const { _ } = useLingui();
  return (
    <Dialog onOpenChange={(next) => !isPending && onOpenChange(next)} open={open}>
      <DialogContent hideClose={isPending}>
        <DialogHeader>
          <DialogTitle>{_('gD-njq' /* Cancel order */)}</DialogTitle>
          <DialogDescription>
            {_('4B9Njr' /* Cancel this order? This action cannot be undone. */)}
          </DialogDescription>
        </DialogHeader>
        <DialogFooter className="flex-row">
          <Button
            className="flex-1"
            disabled={isPending}
            onPress={() => onOpenChange(false)}
            variant="outline"
          >
            {_('RfbFUz' /* Go back */)}
          </Button>
          <Button
            accessibilityLabel={
              isPending ? _('SmgTYK' /* Cancelling the order */) : _('_1Zp83' /* Yes, cancel */)
            }
            accessibilityState={{ busy: isPending }}
            className="flex-1"
            disabled={isPending}
            onPress={onConfirm}
            variant="destructive"
          >
            {isPending && <Spinner size="sm" testID="cancel-order-progress" />}
            <ButtonLabel>
              {isPending ? _('4RJbPl' /* Cancelling... */) : _('_1Zp83' /* Yes, cancel */)}
            </ButtonLabel>
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  );
}
