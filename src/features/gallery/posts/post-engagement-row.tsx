import { useLingui } from '@lingui/react';
import { ArrowsClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowsClockwise';
import { BookmarkSimpleIcon } from 'phosphor-react-native/src/icons/BookmarkSimple';
import { ChatCircleIcon } from 'phosphor-react-native/src/icons/ChatCircle';
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { formatCount } from '@/lib/format-count';
import { useInLanguage } from '@/lib/i18n/use-in-language';

type PostEngagementRowProps = {
  testID?: string;
  className?: string;
  likeCount: number;
  commentCount: number;
  reblogCount: number;
  viewerLiked: boolean;
  viewerSaved: boolean;
  socialInteractionsEnabled?: boolean;
  likePending?: boolean;
  reblogPending?: boolean;
  savePending?: boolean;
  onToggleLike: () => void;
  onOpenComments: () => void;
  onReblog: () => void;
  onToggleSaved: () => void;
};

export function PostEngagementRow({
  testID,
  className,
  likeCount,
  commentCount,
  reblogCount,
  viewerLiked,
  viewerSaved,
  socialInteractionsEnabled = true,
  likePending = false,
  reblogPending = false,
  savePending = false,
  onToggleLike,
  onOpenComments,
  onReblog,
  onToggleSaved,
}: PostEngagementRowProps) {
  const { _ } = useLingui();
  const comments = (
    <PostMetric
      icon={ChatCircleIcon}
      label={_('PbzTmr' /* Comments */)}
      onPress={onOpenComments}
      value={commentCount}
    />
  );
  return (
    <View className={cn('flex-row items-center px-2', className)} testID={testID}>
      {socialInteractionsEnabled ? (
        <>
          <PostMetric
            active={viewerLiked}
            activeTone="destructive"
            disabled={likePending}
            icon={HeartIcon}
            label={viewerLiked ? _('unLike' /* Unlike */) : _('likeIt' /* Like */)}
            onPress={onToggleLike}
            value={likeCount}
          />
          {comments}
          <PostMetric
            disabled={reblogPending}
            icon={ArrowsClockwiseIcon}
            label={_('XrWvpw' /* Repost */)}
            onPress={onReblog}
            value={reblogCount}
          />
          <View className="flex-1" />
          <PostMetric
            active={viewerSaved}
            disabled={savePending}
            icon={BookmarkSimpleIcon}
            label={viewerSaved ? _('ghRwGm' /* Saved */) : _('0aRm7V' /* collect */)}
            onPress={onToggleSaved}
          />
        </>
      ) : (
        comments
      )}
    </View>
  );
}

type PostMetricProps = {
  label: string;
  icon: IconGlyph;
  value?: number;
  active?: boolean;
  activeTone?: 'brand' | 'destructive';
  disabled?: boolean;
  onPress: () => void;
};

const ACTIVE_COLOURS = { brand: 'text-content-brand', destructive: 'text-destructive' };

function PostMetric({
  label,
  icon,
  value,
  active = false,
  activeTone = 'brand',
  disabled = false,
  onPress,
}: PostMetricProps) {
  const activeColour = active && ACTIVE_COLOURS[activeTone];
  const count = useInLanguage(() => (value ? formatCount(value) : null));
  return (
    <Pressable
      {...ariaState({ selected: active, busy: disabled, disabled })}
      accessibilityLabel={label}
      className={cn(
        // Wide enough for one digit: the first like does not push the next icons aside.
        'min-h-12 min-w-13 flex-row items-center gap-1.5 px-2 active:opacity-pressed disabled:opacity-disabled',
        // The icons at both ends line up with the pictures above them.
        value === undefined && 'justify-end',
      )}
      disabled={disabled}
      hitSlop={2}
      onPress={onPress}
      role="button"
    >
      <Icon
        as={icon}
        className={cn('text-foreground', activeColour)}
        size={23}
        weight={active ? 'fill' : 'regular'}
      />
      {count && (
        <Typography className={cn('text-xs text-muted-foreground', activeColour)} weight="medium">
          {count}
        </Typography>
      )}
    </Pressable>
  );
}
