import { useEffect } from 'react';

import { showComingSoon } from '@/components/ui/toast';

type CreatorUpgradeConfirmationDialogProps = { onDismiss: () => void; onUpgraded: () => void };

/** Nobody can become a creator yet, and it says so. */
export function CreatorUpgradeConfirmationDialog({
  onDismiss,
}: CreatorUpgradeConfirmationDialogProps) {
  useEffect(() => {
    showComingSoon();
    onDismiss();
  }, [onDismiss]);
  return null;
}
