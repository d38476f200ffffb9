import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { showError, showToast } from '@/components/ui/toast';
import { useSession } from '@/data/session';
import {
  SHARE_COLLECTION_MAX_ITEMS,
  type ShareCollection,
  useCreateShareCollection,
} from '@/features/sharing/collection/mutations';
import { apiErrorMessage } from '@/lib/api-errors';
import { useOneRun } from '@/lib/one-run';

import type { CartItem } from './schema';

/** Makes a link of lines of the cart, and keeps what its sheet shows. */
export function useShareSelection() {
  const { _ } = useLingui();
  const { data: session } = useSession();
  const { mutateAsync: createCollection, isPending } = useCreateShareCollection();
  const [isOpen, setIsOpen] = useState(false);
  const [shared, setShared] = useState<{ collection: ShareCollection; lines: CartItem[] }>();

  const share = useOneRun(async (lines: CartItem[]) => {
    if (lines.length === 0) return;
    if (lines.length > SHARE_COLLECTION_MAX_ITEMS) {
      const text = _('oM91X2' /* You can share up to … items */, { SHARE_COLLECTION_MAX_ITEMS });
      return showToast({ text, preset: 'info' });
    }
    try {
      const items = lines.map(({ skuId, quantity }) => ({ skuId, quantity }));
      setShared({ collection: await createCollection({ items }), lines });
      setIsOpen(true);
    } catch (error) {
      const text = apiErrorMessage(error, _('NAd6kK' /* The items couldn't be shared */));
      showError(text);
    }
  });
  const lines = shared?.lines ?? [];
  return {
    share,
    isSharing: isPending,
    sheet: {
      visible: isOpen,
      onClose: () => setIsOpen(false),
      collection: shared?.collection ?? null,
      covers: lines.map(({ product }) => product.coverImage ?? null),
      minPrice: lines.length > 0 ? Math.min(...lines.map(({ sku }) => sku.price)) : null,
      ownerNickname: session?.user.name ?? '',
      ownerAvatarUrl: session?.user.image ?? null,
    },
  };
}
