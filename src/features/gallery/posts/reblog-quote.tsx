import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

import { ReblogCredit } from './reblog-credit';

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
  const frame = cn('overflow-hidden rounded-card-compact bg-secondary', className);
  const content = (
    <>
      <ReblogCredit authorName={authorName} className="px-3 pt-3 pb-2" />
      {unavailable ? (
        <Typography
          className="px-3 pb-3 text-sm text-tertiary-foreground"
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
