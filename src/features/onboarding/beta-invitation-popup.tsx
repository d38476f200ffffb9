import { useLingui } from '@lingui/react';

import { Dialog, DialogContent, DialogDescription, DialogTitle } from '@/components/ui/dialog';

type BetaInvitationPopupProps = { visible: boolean; onClose: () => void };

/** Invites to the group of early users. How to join comes with the group's own code. */
export function BetaInvitationPopup({ visible, onClose }: BetaInvitationPopupProps) {
  const { _ } = useLingui();
  return (
    <Dialog onOpenChange={(isOpen) => !isOpen && onClose()} open={visible}>
      <DialogContent className="max-w-dialog" portalHost="alerts">
        <DialogTitle>{_('On6etE' /* Join the Parvelo beta */)}</DialogTitle>
        <DialogDescription>
          {_('Ji3HL-' /* Try new features first and tell us what you think */)}
        </DialogDescription>
      </DialogContent>
    </Dialog>
  );
}
