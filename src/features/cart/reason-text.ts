import { useLingui } from '@lingui/react';

import type { CartItem } from './schema';

/** Why a line can no longer be bought. */
export function useReasonText(reason: CartItem['invalidReason']): string | undefined {
  const { _ } = useLingui();
  switch (reason) {
    case 'product_deleted':
      return _('7wtyKn' /* Product deleted */);
    case 'product_offline':
      return _('eu2JoC' /* No longer for sale */);
    case 'sku_deleted':
      return _('QbtZvo' /* This option no longer exists */);
    case 'sku_offline':
      return _('HAxWRf' /* This option is no longer for sale */);
  }
}
