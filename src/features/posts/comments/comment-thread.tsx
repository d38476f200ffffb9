/*
 * Draws one root comment and, indented below it, its answers, all through the same row component.
 * Actions and pending ids come down from the parent, and a row hands its whole comment back to
 * onReply or onToggleLike. No row keeps like state of its own: the heart follows viewerLiked, and
 * it is locked while the comment's id is among the pending ones. The memo compares props by
 * reference, so a thread is skipped only if its parent passes the same comment, the same callbacks
 * and the same id array as before.
 */
import { useLingui } from '@lingui/react';
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Icon } from '@/components/ui/icon';
import { MINIMUM_TOUCH_TARGET, TYPOGRAPHY_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { formatGalleryRelativeTime } from '@/features/gallery/posts/relative-time';
import type { GalleryPostComment } from '@/features/gallery/posts/schema';
import { useAge } from '@/lib/i18n/use-age';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

/**
 * When actionsEnabled is false, the reply and like buttons are left out altogether instead of
 * being shown disabled. Opening an author does not depend on it.
 */
export type CommentActions = {
  actionsEnabled: boolean;
  onReply: (comment: GalleryPostComment) => void;
  onToggleLike: (comment: GalleryPostComment) => void;
};

type CommentThreadProps = CommentActions & {
  comment: GalleryPostComment;
  /** Only those of this thread, so that a like elsewhere does not render it again. */
  pendingLikeCommentIds: readonly string[];
};

/** A comment with its answers. Memoized, because there can be hundreds, and a like changes only one. */
export const CommentThread = memo(function CommentThread({
  comment,
  pendingLikeCommentIds,
  ...actions
}: CommentThreadProps) {
  // Root and answers both pass through here, so they get the same actions. The pending state is
  // looked up by the row's own id: with pending ids ['b'], only the heart of b is disabled, even
  // if its root is a.
  const row = (one: GalleryPostComment) => (
    <CommentRow
      key={one.id}
      {...actions}
      comment={one}
      likePending={pendingLikeCommentIds.includes(one.id)}
    />
  );
  return (
    <View className="gap-4" testID={`comment-thread-${comment.id}`}>
      {row(comment)}
      {comment.replies.length > 0 && (
        <View className="gap-4 pl-12">{comment.replies.map((reply) => row(asComment(reply)))}</View>
      )}
    </View>
  );
});

type Reply = GalleryPostComment['replies'][number];
/**
 * A row and its callbacks take a whole comment with replies, so an answer is given an empty list.
 * The spread keeps its other fields, so a parentId still reaches replyAddress when somebody
 * answers the answer.
 */
const asComment = (reply: Reply): GalleryPostComment => ({ ...reply, replies: [] });

type CommentRowProps = CommentActions & { comment: GalleryPostComment; likePending: boolean };

const REPLY_HIT_SLOP = (MINIMUM_TOUCH_TARGET - TYPOGRAPHY_TOKENS['xs-meta'].lineHeight) / 2;

/**
 * Picture and name open the same author, but the name is not an accessibility element, so that a
 * screen reader does not meet the same button twice. A pending like disables the heart only;
 * replying stays possible meanwhile.
 */
function CommentRow({
  comment,
  actionsEnabled,
  likePending,
  onReply,
  onToggleLike,
}: CommentRowProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, author, content, replyToUser, createdAt, viewerLiked } = comment;
  const { username, name } = author;
  // Handed over as a function and not as finished text, so that useAge decides when the age is
  // worked out.
  const age = useAge(() => formatGalleryRelativeTime(createdAt));
  // The route needs a username as its parameter, which is why both places that call this are
  // disabled when it is empty.
  const openAuthor = () =>
    navigation.push({ pathname: '/gallery/author/[username]', params: { username } });
  return (
    <View className="flex-row gap-3">
      <Pressable
        accessibilityLabel={_('4Vaa2b' /* View creator {0} */, { 0: name })}
        className="self-start active:opacity-pressed"
        disabled={!username}
        hitSlop={6}
        onPress={openAuthor}
        role="button"
      >
        <RecycledUserAvatar
          className="size-9"
          name={name}
          recyclingKey={`comment-author:${id}:${author.id}`}
          uri={author.image}
        />
      </Pressable>
      <View className="flex-1 gap-1">
        <Pressable
          accessible={false}
          className="max-w-full self-start active:opacity-pressed"
          disabled={!username}
          hitSlop={6}
          onPress={openAuthor}
        >
          <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
            {name}
          </Typography>
        </Pressable>
        <Typography className="text-sm-prose">
          {replyToUser ? (
            <Typography className="text-sm-prose text-content-brand">{`@${replyToUser.name} `}</Typography>
          ) : null}
          {content}
        </Typography>
        <View className="flex-row items-center gap-4">
          <Typography className="text-xs-meta text-tertiary-foreground">{age}</Typography>
          {actionsEnabled && (
            <Pressable
              accessibilityLabel={_('KrZbQP' /* Reply to {0} */, { 0: name })}
              className="active:opacity-pressed"
              hitSlop={REPLY_HIT_SLOP}
              onPress={() => onReply(comment)}
              role="button"
            >
              <Typography className="text-xs-meta text-muted-foreground" weight="medium">
                {_('t7Letz' /* Reply */)}
              </Typography>
            </Pressable>
          )}
        </View>
      </View>
      {actionsEnabled && (
        <Pressable
          {...ariaState({ selected: viewerLiked, disabled: likePending })}
          accessibilityLabel={
            viewerLiked
              ? _('g48STR' /* Unlike this comment */)
              : _('v4hOh7' /* Like this comment */)
          }
          className="self-start active:opacity-pressed"
          disabled={likePending}
          hitSlop={MINIMUM_TOUCH_TARGET / 4}
          onPress={() => onToggleLike(comment)}
          role="button"
        >
          <Icon
            as={HeartIcon}
            className={viewerLiked ? 'text-destructive' : 'text-muted-foreground'}
            size={24}
            weight={viewerLiked ? 'fill' : 'regular'}
          />
        </Pressable>
      )}
    </View>
  );
}
