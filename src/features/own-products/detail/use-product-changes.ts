import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { useState } from 'react';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { confirm } from '@/components/ui/alert-dialog';
import { showToast } from '@/components/ui/toast';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import {
  useChangeProductStatus,
  useDeleteProduct,
  useToggleColorActive,
  useUpdateProductBase,
} from '@/features/product/managed/mutations';
import { managedProductQuery } from '@/features/product/managed/queries';
import {
  type ManagedProduct,
  type ManagedProductColor,
  type ManagedProductStatus,
  type BaseFields,
} from '@/features/product/managed/schema';
import { apiErrorMessage } from '@/lib/api-errors';
import { queryClient } from '@/lib/query-client';
import { useIsMounted } from '@/lib/use-is-mounted';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';

import { useReport } from '../use-report';
import type { OpenSheet } from './open-sheet';

/** What the sheets and chips of the page send, and what follows from the answers. */
export function useProductChanges(product: ManagedProduct, sheets: OpenSheet) {
  const { id, title, colors } = product;
  const { _ } = useLingui();
  const router = useRouter();
  const navigateWhenFocused = useNavigateWhenFocused();
  const report = useReport();
  const isMounted = useIsMounted();
  const { mutateAsync: updateBase, isPending: isSaving } = useUpdateProductBase(id);
  const { mutateAsync: sendStatus } = useChangeProductStatus(id);
  const { mutateAsync: toggle } = useToggleColorActive(id);
  const { mutateAsync: deleteProduct, isPending: isDeleting } = useDeleteProduct();
  const [pendingStatus, setPendingStatus] = useState<ManagedProductStatus | null>(null);
  const { closeThen, onDismissed } = useAfterDismissAction(
    sheets.close,
    sheets.sheet?.name === 'status',
  );
  const operationFailed = () => _('LE7-P_' /* That didn't work */);

  const save = async (fields: BaseFields) => {
    const opening = sheets.sheet;
    const isSaved = await report(updateBase(fields), _('v3Hl7I' /* Saved */), (error) => {
      // After a refusal, the product has been read again.
      const now = queryClient.getQueryData(managedProductQuery(id).queryKey)?.data;
      return fields.price !== undefined && now?.status === 'DELISTED'
        ? _('eu2JoC' /* No longer for sale */)
        : apiErrorMessage(error, _('-T8gXn' /* Save failed */));
    });
    if (isSaved && sheets.isStillOpen(opening)) sheets.close();
  };

  const changeStatus = async (status: ManagedProductStatus) => {
    const opening = sheets.sheet;
    setPendingStatus(status);
    await report(sendStatus(status), _('lo_NNE' /* Status updated */), (error) => {
      const { kind, message } = getCommerceRecoveryAction(error);
      // Nobody is led away from where they are by then, but they hear of it.
      if (kind !== 'open-creator-task' || !isMounted()) return message ?? operationFailed();
      const openTask = () => navigateWhenFocused(({ push }) => push('/creator-apply'));
      if (sheets.isStillOpen(opening)) closeThen(openTask);
      else openTask();
      return null;
    });
    setPendingStatus(null);
    if (sheets.isStillOpen(opening)) sheets.close();
  };

  const remove = async () => {
    const isGone = await report(deleteProduct(id), _('7wtyKn' /* Product deleted */), (error) =>
      apiErrorMessage(error, _('DX31Ex' /* Delete failed */)),
    );
    if (isGone) navigateWhenFocused(() => router.back());
  };
  const confirmDeletion = () =>
    confirm({
      title: _('ZDzvK5' /* Delete product */),
      message: _('zYCiV6' /* Delete “{0}”? It can't be restored. */, { 0: title }),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => void remove(),
    });

  const toggleColor = ({ colorIdentifier, isActive }: ManagedProductColor) => {
    // Without any colour, it would be on sale and nobody could buy it.
    if (isActive && colors.filter((color) => color.isActive && !color.isDeleted).length === 1) {
      showToast({ text: _('A1Mwwv' /* Keep at least one color */), preset: 'info' });
      return;
    }
    void report(
      toggle({ colorIdentifier, isActive: !isActive }),
      isActive ? _('b_kJ-Z' /* Disabled */) : _('3Hss7f' /* Enabled */),
      (error) => apiErrorMessage(error, operationFailed()),
    );
  };

  return {
    save,
    isSaving,
    changeStatus,
    pendingStatus,
    onStatusSheetDismissed: onDismissed,
    confirmDeletion,
    isDeleting,
    toggleColor,
  };
}
