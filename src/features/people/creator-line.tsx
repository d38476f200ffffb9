/*
 * Shows a creator's avatar and name on one line, with a small arrow at the end. The same avatar
 * props go to one of two components, chosen by whether a recyclingKey is given. The name can
 * shrink and is cut to one line, so a long one does not need more height.
 */
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { View } from 'react-native';

import { RecycledUserAvatar, UserAvatar } from '@/components/ui/avatar';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

/**
 * An empty recyclingKey counts as none and gives the plain avatar.
 */
type CreatorLineProps = {
  name: string;
  image: string | null | undefined;
  avatarClassName?: string;
  /** Names the cell's item, in a list that uses its cells again. */
  recyclingKey?: string;
};

/** Heads what a creator sells. */
export function CreatorLine({
  name,
  image,
  avatarClassName = 'size-6',
  recyclingKey,
}: CreatorLineProps) {
  const avatar = { className: avatarClassName, name, uri: image };
  return (
    <View className="shrink flex-row items-center gap-2">
      {recyclingKey ? (
        <RecycledUserAvatar recyclingKey={recyclingKey} {...avatar} />
      ) : (
        <UserAvatar {...avatar} />
      )}
      <Typography className="shrink text-sm" numberOfLines={1} weight="semibold">
        {name}
      </Typography>
      <Icon as={CaretRightIcon} className="text-icon-secondary" size={12} />
    </View>
  );
}
