import { useLingui } from '@lingui/react';
import { Repeat } from 'phosphor-react-native/src/icons/Repeat';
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
      <Icon as={Repeat} className="text-muted-foreground" size={iconSize} />
      <Typography className="text-muted-foreground shrink text-xs" numberOfLines={1}>
        {_('9m4JQ1' /* Reblogged from {authorName} */, { authorName })}
      </Typography>
    </View>
  );
}
