import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { UserAvatar } from '@/components/ui/avatar';
import { Typography } from '@/components/ui/typography';
import { useSession } from '@/data/session';

type PostCommentTriggerProps = {
  commentsEnabled: boolean;
  socialInteractionsEnabled: boolean;
  onPress: () => void;
};

/** Looks like a field and opens the one to write in, or says why nobody can comment. */
export function PostCommentTrigger({
  commentsEnabled,
  socialInteractionsEnabled,
  onPress,
}: PostCommentTriggerProps) {
  const { _ } = useLingui();
  const { data: session } = useSession();
  if (!commentsEnabled || !socialInteractionsEnabled) {
    return (
      <Typography align="center" className="py-2 text-sm text-muted-foreground">
        {commentsEnabled
          ? _('tfQKwy' /* Comments are paused for now */)
          : _('LeZsaj' /* The author turned off comments */)}
      </Typography>
    );
  }
  return (
    <Pressable
      accessibilityLabel={_('oVpC8w' /* Write a comment */)}
      className="min-h-12 flex-row items-center gap-3 active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <UserAvatar
        className="size-9"
        fallbackVariant="person"
        name={session?.user.name}
        uri={session?.user.image}
      />
      <View className="min-h-10 flex-1 justify-center rounded-full bg-muted-surface px-4">
        <Typography className="text-sm text-muted-foreground">
          {_('LZB7nf' /* Say something… */)}
        </Typography>
      </View>
    </Pressable>
  );
}
