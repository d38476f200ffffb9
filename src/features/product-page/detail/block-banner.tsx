/*
 * Shows a notice with an unblock button on a product page when the user has blocked the given
 * creator, and renders nothing otherwise. A press hands the creator's id to the moderation
 * feature, and the banner goes once the block query no longer reports a block.
 */
import { useLingui } from '@lingui/react';
import { ProhibitIcon } from 'phosphor-react-native/src/icons/Prohibit';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useIsBlocked } from '@/features/moderation/queries';
import { useModeration } from '@/features/moderation/mutations';

/** Reminds the user of having blocked the creator of this product. */
export function BlockBanner({ userId }: { userId: string }) {
  const { _ } = useLingui();
  const { confirmUnblock } = useModeration();
  // This hook runs on each render, before the early return; a hook added below it would break
  // React's rule of a constant hook order.
  if (!useIsBlocked(userId)) return null;
  return (
    <View className="mx-page-gutter mt-2 flex-row items-center gap-2 rounded-card-compact bg-danger-soft px-3 py-2">
      <Icon as={ProhibitIcon} className="text-on-danger-soft" size={16} />
      <Typography className="flex-1 text-xs text-on-danger-soft">
        {_('q2TiM3' /* You have blocked this creator */)}
      </Typography>
      <Pressable
        className="px-2 py-1 active:opacity-pressed"
        hitSlop={12}
        onPress={() => confirmUnblock(userId)}
        role="button"
      >
        <Typography className="text-xs text-on-danger-soft" weight="semibold">
          {_('0QI76I' /* Unblock */)}
        </Typography>
      </Pressable>
    </View>
  );
}
