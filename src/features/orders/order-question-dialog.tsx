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

type DialogState = {
  open: boolean;
  isPending: boolean;
  onOpenChange: (open: boolean) => void;
  onConfirm: () => void;
};
type Question = {
  id: string;
  title: string;
  description: string;
  back: string;
  confirm: string;
  /** On the button while it is being done. */
  pending: string;
  /** The same for a screen reader, which hears nothing else of the dialog then. */
  pendingLabel: string;
  isDestructive?: boolean;
};

/** Asks before an order is changed for good, and stays open until the server has done it. */
function OrderQuestionDialog({
  open,
  isPending,
  onOpenChange,
  onConfirm,
  question,
}: DialogState & { question: Question }) {
  return (
    <Dialog onOpenChange={(next) => !isPending && onOpenChange(next)} open={open}>
      <DialogContent accessibilityLabel={question.title} hideClose={isPending}>
        <DialogHeader>
          <DialogTitle>{question.title}</DialogTitle>
          <DialogDescription>{question.description}</DialogDescription>
        </DialogHeader>
        <DialogFooter className="flex-row">
          <Button
            className="flex-1 border-input"
            disabled={isPending}
            onPress={() => onOpenChange(false)}
            variant="outline"
          >
            {question.back}
          </Button>
          <Button
            accessibilityLabel={isPending ? question.pendingLabel : question.confirm}
            accessibilityState={{ busy: isPending }}
            className="flex-1"
            disabled={isPending}
            onPress={onConfirm}
            variant={question.isDestructive ? 'destructive' : 'default'}
          >
            {isPending && <Spinner size="sm" testID={`${question.id}-progress`} />}
            <ButtonLabel>{isPending ? question.pending : question.confirm}</ButtonLabel>
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  );
}

export function CancelOrderDialog(state: DialogState) {
  const { _ } = useLingui();
  return (
    <OrderQuestionDialog
      {...state}
      question={{
        id: 'cancel-order',
        title: _('gD-njq' /* Cancel order */),
        description: _('4B9Njr' /* Cancel this order? This action cannot be undone. */),
        back: _('RfbFUz' /* Go back */),
        confirm: _('_1Zp83' /* Yes, cancel */),
        pending: _('4RJbPl' /* Cancelling... */),
        pendingLabel: _('SmgTYK' /* Cancelling the order */),
        isDestructive: true,
      }}
    />
  );
}

export function ConfirmReceiptDialog(state: DialogState) {
  const { _ } = useLingui();
  return (
    <OrderQuestionDialog
      {...state}
      question={{
        id: 'confirm-receipt',
        title: _('ncopMC' /* Confirm receipt */),
        description: _('wwTFRU' /* Have you received everything? This can't be undone. */),
        back: _('dpbv2W' /* Not yet */),
        confirm: _('ncopMC' /* Confirm receipt */),
        pending: _('ClyxYg' /* Processing... */),
        pendingLabel: _('z9Zqwu' /* Confirming receipt */),
      }}
    />
  );
}
