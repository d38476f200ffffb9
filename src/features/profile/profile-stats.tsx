import { useLingui } from '@lingui/react';
import { Fragment } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';
import type { FollowDirection } from '@/features/gallery/keys';
import { useInLanguage } from '@/lib/i18n/use-in-language';

export type ProfileCounts = {
  posts: number;
  likes: number;
  followers: number;
  following: number;
};

type ProfileStatsProps = {
  counts: ProfileCounts;
  onOpenFollows: (direction: FollowDirection) => void;
  /** The most room between two counts, as a class. Long numbers take some of it. */
  gap: 'max-w-5' | 'max-w-6';
  /** How counts are written; normally to the last figure. */
  format?: (count: number) => string;
};

/** How many people know somebody, in one line where it is long enough. */
export function ProfileStats({ counts, onOpenFollows, gap, format = String }: ProfileStatsProps) {
  const { _ } = useLingui();
  const { posts, likes, followers, following } = counts;
  const stats: Omit<ProfileStatProps, 'format'>[] = [
    { label: _('i3zn1h' /* Posts */, { count: posts }), value: posts },
    { label: _('D6Kc60' /* Likes */, { count: likes }), value: likes },
    {
      accessibilityLabel: _('_gfcEm' /* View followers, {0} */, { 0: followers }),
      label: _('gdu1SH' /* Followers */, { count: followers }),
      onPress: () => onOpenFollows('followers'),
      value: followers,
    },
    {
      accessibilityLabel: _('opxp3w' /* View following, {0} */, { 0: following }),
      label: _('rXIMIU' /* Following */, { form: 'list' }),
      onPress: () => onOpenFollows('following'),
      value: following,
    },
  ];
  return (
    <View className="mt-3 flex-row flex-wrap items-baseline gap-y-1" pointerEvents="box-none">
      {stats.map((stat, index) => (
        <Fragment key={stat.label}>
          {index > 0 && <View className={cn('grow basis-2', gap)} pointerEvents="none" />}
          <ProfileStat {...stat} format={format} />
        </Fragment>
      ))}
    </View>
  );
}

type ProfileStatProps = {
  label: string;
  value: number;
  format: (count: number) => string;
  accessibilityLabel?: string;
  onPress?: () => void;
};

/** One count under a name. Without a press, a finger on it scrolls the page below. */
function ProfileStat({ label, value, format, accessibilityLabel, onPress }: ProfileStatProps) {
  const count = useInLanguage(() => format(value));
  const name = accessibilityLabel ?? `${label} ${count}`;
  const texts = (
    <>
      <Typography type="h4" weight="medium">
        {count}
      </Typography>
      <Typography color="muted" type="body-xs">
        {label}
      </Typography>
    </>
  );
  if (!onPress) {
    return (
      <View
        accessibilityLabel={name}
        accessible
        className="flex-row items-baseline gap-1.5"
        pointerEvents="none"
      >
        {texts}
      </View>
    );
  }
  return (
    <Pressable
      accessibilityLabel={name}
      className="flex-row items-baseline gap-1.5 active:opacity-pressed"
      hitSlop={8}
      onPress={onPress}
      role="button"
    >
      {texts}
    </Pressable>
  );
}
