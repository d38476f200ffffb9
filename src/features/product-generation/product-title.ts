import { useLingui } from '@lingui/react';

import { useSession } from '@/data/session';

/** Whose product it is, and what it is called when its maker gives it no name. */
export function useDefaultProductTitle() {
  const { _ } = useLingui();
  const user = useSession().data?.user;
  const defaultProductTitleOwner = user?.name?.trim() || user?.username?.trim();
  if (!defaultProductTitleOwner) {
    return {
      title: _('XSlajc' /* My made-to-order item */),
      placeholder: _('boBZdT' /* Default: My made-to-order item */),
    };
  }
  return {
    title: _('OhM5tU' /* {defaultProductTitleOwner}'s made-to-order item */, {
      defaultProductTitleOwner,
    }),
    placeholder: _('EChoYo' /* Default: {defaultProductTitleOwner}'s made-to-order item */, {
      defaultProductTitleOwner,
    }),
  };
}
