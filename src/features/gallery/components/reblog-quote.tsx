import { useLingui } from '@lingui/react';
import { Repeat } from 'phosphor-react-native/src/icons/Repeat';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

type ReblogQuoteProps = {
  testID?: string;
  className?: string;
  authorName: string;
  unavailable?: boolean;
  onPress?: () => void;
  children?: ReactNode;
};

/** The frame around the post that a reblog quotes. */
export function ReblogQuote({
  testID,
  className,
  authorName,
  unavailable = false,
  onPress,
  children,
}: ReblogQuoteProps) {
  const { _ } = useLingui();
  const frame = cn('bg-secondary rounded-card-compact overflow-hidden', className);
  const content = (
    <>
      <View className="flex-row items-center gap-1.5 px-3 pt-3 pb-2">
        <Icon as={Repeat} className="text-muted-foreground" size={16} />
        <Typography className="text-muted-foreground shrink text-xs" numberOfLines={1}>
          {_('9m4JQ1' /* Reblogged from {authorName} */, { authorName })}
        </Typography>
      </View>
      {unavailable ? (
        <Typography
          className="text-tertiary-foreground px-3 pb-3 text-sm"
          testID={testID && `${testID}-unavailable`}
        >
          {_('orgGon' /* Original content unavailable */)}
        </Typography>
      ) : (
        children
      )}
    </>
  );
  if (!onPress || unavailable) {
    return (
      <View className={frame} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      accessibilityLabel={_('r2gXe4' /* View the original post by {authorName} */, { authorName })}
      className={cn('active:opacity-pressed', frame)}
      onPress={onPress}
      role="button"
      testID={testID}
    >
      {content}
    </Pressable>
  );
}
