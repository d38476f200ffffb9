import { useLingui } from '@lingui/react';
import { RepeatIcon } from 'phosphor-react-native/src/icons/Repeat';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

type ReblogCreditProps = {
  authorName: string;
  iconSize?: number;
  className?: string;
  testID?: string;
};

/** Names the author of the post that was reblogged. */
export function ReblogCredit({ authorName, iconSize = 16, className, testID }: ReblogCreditProps) {
  const { _ } = useLingui();
  return (
    <View className={cn('flex-row items-center gap-1.5', className)} testID={testID}>
      <Icon as={RepeatIcon} className="text-muted-foreground" size={iconSize} />
      <Typography className="shrink text-xs text-muted-foreground" numberOfLines={1}>
        {_('9m4JQ1' /* Reblogged from {authorName} */, { authorName })}
      </Typography>
    </View>
  );
}
