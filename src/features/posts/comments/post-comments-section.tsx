/*
 * Lays out the comments part of a post: heading, composer, one of four bodies, footer. The order
 * of the tests matters: waiting comes before failure and failure before emptiness, so "no
 * comments" is said only when neither of the others holds. The number in the heading is a prop of
 * its own and not the length of the list, which may hold just the pages loaded so far.
 */
import { useLingui } from '@lingui/react';
import { ChatDotsIcon } from 'phosphor-react-native/src/icons/ChatDots';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import type { GalleryPostComment } from '@/features/gallery/posts/schema';

import { type CommentActions, CommentThread } from './comment-thread';

type PostCommentsSectionProps = CommentActions & {
  commentCount: number;
  comments: readonly GalleryPostComment[];
  isPending: boolean;
  /** Nothing has been loaded. After a failed refresh, the comments stay. */
  isError: boolean;
  pendingLikeCommentIds: readonly string[];
  onRetry: () => unknown;
  /** Opens the field to write in. */
  composer?: ReactNode;
  /** Under the comments, for the next page. */
  footer?: ReactNode;
};

/** The comments of a post, newest first, each with its answers. */
export function PostCommentsSection({
  commentCount,
  comments,
  isPending,
  isError,
  pendingLikeCommentIds,
  onRetry,
  composer,
  footer,
  ...actions
}: PostCommentsSectionProps) {
  const { _ } = useLingui();
  return (
    <View className="mt-2 gap-4 border-t border-border pt-4 pb-8">
      <Typography className="text-base" role="heading" weight="bold">
        {_('Woeh3t' /* {commentCount} comments */, { commentCount })}
      </Typography>
      {composer}
      {isPending ? (
        <View className="items-center py-12">
          <Spinner />
        </View>
      ) : isError ? (
        <LoadError
          className="py-12"
          onRetry={onRetry}
          title={_('NloBsc' /* Couldn't load comments */)}
        />
      ) : comments.length === 0 ? (
        <EmptyState
          className="py-12"
          icon={ChatDotsIcon}
          title={_('jPMjOU' /* No comments yet */)}
        />
      ) : (
        <View className="gap-6 pt-2">
          {comments.map((comment) => (
            <CommentThread
              key={comment.id}
              {...actions}
              comment={comment}
              pendingLikeCommentIds={pendingIn(comment, pendingLikeCommentIds)}
            />
          ))}
        </View>
      )}
      {footer}
    </View>
  );
}

/**
 * One shared array, so that threads without a pending like get the same reference in each render
 * and their memo can skip them.
 */
const NONE: string[] = [];

function pendingIn({ id, replies }: GalleryPostComment, pending: readonly string[]) {
  if (pending.length === 0) return NONE;
  // With pending ['r1', 'c9'], the thread c1 that holds the answer r1 gets ['r1'], the thread c9
  // gets ['c9'], and the others get NONE. A match makes a new array each time, so a thread with a
  // pending like renders again with the section.
  const own = pending.filter((one) => one === id || replies.some((reply) => reply.id === one));
  return own.length > 0 ? own : NONE;
}
