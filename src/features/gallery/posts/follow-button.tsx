import { useLingui } from '@lingui/react';

import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';

type FollowButtonProps = {
  displayName: string;
  isFollowing: boolean;
  isPending: boolean;
  onPress: () => void;
  testID?: string;
};

/** Shows what the caller knows; it keeps no state of its own. */
export function FollowButton({
  displayName,
  isFollowing,
  isPending,
  onPress,
  testID,
}: FollowButtonProps) {
  const { _ } = useLingui();
  return (
    <Button
      accessibilityLabel={
        isFollowing
          ? _('f6EDQH' /* Unfollow {displayName} */, { displayName })
          : _('ZYYmjR' /* Follow {displayName} */, { displayName })
      }
      accessibilityState={{ selected: isFollowing, busy: isPending }}
      className={cn('min-w-15 shrink-0 px-2.5', !isFollowing && 'border-foreground!')}
      disabled={isPending}
      hitSlop={4}
      onPress={onPress}
      size="sm"
      testID={testID}
      variant={isFollowing ? 'secondary' : 'outline'}
    >
      <ButtonLabel className="text-xs">
        {isFollowing ? _('jg5b9r' /* Following */) : _('rXIMIU' /* Follow */)}
      </ButtonLabel>
    </Button>
  );
}
