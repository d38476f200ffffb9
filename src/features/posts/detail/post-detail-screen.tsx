import { useLingui } from '@lingui/react';
import { PushPinIcon } from 'phosphor-react-native/src/icons/PushPin';
import { useState } from 'react';

import { ListFooter } from '@/components/ui/list-footer';
import { pageLoader } from '@/data/paging';
import { useSession } from '@/data/session';
import { usePostActions, useSocialActionGate } from '@/features/gallery/posts/post-actions';
import { useDeleteOwnGalleryPost } from '@/features/gallery/posts/mutations';
import { useGalleryPost, usePostComments } from '@/features/gallery/posts/queries';
import type { GalleryPost, GalleryPostComment } from '@/features/gallery/posts/schema';
import { usePostInteractionFailurePresenter } from '@/features/gallery/posts/social-failures';
import { useGallerySocialInteractionsEnabled } from '@/features/gallery/posts/social-interactions';
import { useSetPostCommentLike } from '@/features/gallery/posts/social-mutations';
import { useGalleryWork } from '@/features/gallery/works/queries';
import { isApiErrorCode } from '@/lib/api-errors';
import { joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';
import { useKept } from '@/data/use-kept';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { PostCommentComposerSheet } from '../comments/post-comment-composer-sheet';
import { PostCommentTrigger } from '../comments/post-comment-trigger';
import { PostCommentsSection } from '../comments/post-comments-section';
import { useContentDeletion } from './content-deletion';
import { DetailLoadError, DetailLoading, DetailNotFound } from './detail-messages';
import { GalleryDetailMoreActionsSheet } from './more-actions-sheet';
import { resolvePostView } from './post-view';
import { PrototypeDetailSurface } from './prototype-detail-surface';

const COMMENTS_PER_PAGE = 20;

export function PostDetailScreen() {
  const { id = '', workId } = useRouteParams();
  const query = useGalleryPost(id);
  const post = useKeptPost(query.data);
  const socialInteractionsEnabled = useGallerySocialInteractionsEnabled();
  const [isWriting, setIsWriting] = useState(false);
  const [replyTarget, setReplyTarget] = useState<GalleryPostComment | null>(null);
  const writeComment = (target: GalleryPostComment | null) => {
    setReplyTarget(target);
    setIsWriting(true);
  };
  const closeCommentComposer = () => {
    setIsWriting(false);
    setReplyTarget(null);
  };

  const isGone = id === '' || isApiErrorCode(query.error, 'NOT_FOUND');
  return (
    <>
      {isGone ? (
        <DetailNotFound />
      ) : post ? (
        <PostDetail onComment={writeComment} post={post} workId={workId} />
      ) : queryView(query) === 'loading' ? (
        <DetailLoading />
      ) : (
        <DetailLoadError onRetry={query.refetch} />
      )}
      <PostCommentComposerSheet
        commentsEnabled={!isGone && post?.commentsEnabled === true}
        onClose={closeCommentComposer}
        postId={id}
        replyTarget={replyTarget}
        socialInteractionsEnabled={socialInteractionsEnabled}
        visible={isWriting}
      />
    </>
  );
}

/** What is kept over a sign-in is without the marks of the last account. */
function useKeptPost(post: GalleryPost | undefined): GalleryPost | undefined {
  const kept = useKept(post);
  return post ?? (kept && { ...kept, viewerLiked: false, viewerSaved: false });
}

type PostDetailProps = {
  post: GalleryPost;
  workId?: string;
  /** Opens the field to write in, for an answer or a comment of its own. */
  onComment: (target: GalleryPostComment | null) => void;
};

function PostDetail({ post, workId, onComment }: PostDetailProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const session = useSession();
  const { id, author } = post;
  const returnTo = returnPath('/gallery/post', id);
  const actions = usePostActions(post, returnTo);
  const socialInteractionsEnabled = useGallerySocialInteractionsEnabled();
  const [isMoreOpen, setIsMoreOpen] = useState(false);
  const deletion = useDeleteOwnGalleryPost(id);
  const confirmDeletion = useContentDeletion({
    operation: 'delete-post',
    id,
    returnTo,
    send: deletion.mutateAsync,
    question: {
      title: _('qtAGqh' /* Delete this post? */),
      message: _('MbpIdY' /* The post and its comments disappear */),
    },
    report: _('H86P8k' /* Post deleted */),
  });
  const canDelete = session.data?.user.id === author.id;

  const { attribution, leadWork, templateWork, ...view } = resolvePostView(post, workId);
  const { data: leadRecord } = useGalleryWork(leadWork?.id);
  const comments = usePostCommentsList(post, returnTo);
  return (
    <>
      <PrototypeDetailSurface
        {...actions}
        author={{ ...author, avatar: author.image }}
        body={view.body}
        commentCount={post.comments}
        commentary={view.commentary}
        images={view.pages}
        kind="post"
        likeCount={post.likeCount}
        onMore={() => setIsMoreOpen(true)}
        onOpenReblogSource={
          attribution?.rootPostId
            ? () =>
                navigation.push({
                  pathname: '/gallery/post/[id]',
                  params: { id: attribution.rootPostId },
                })
            : undefined
        }
        onPostCommentsEndReached={comments.loadMore}
        postCommentsContent={
          <PostCommentsSection
            {...comments.section}
            composer={
              <PostCommentTrigger
                commentsEnabled={post.commentsEnabled}
                onPress={() => onComment(null)}
                socialInteractionsEnabled={socialInteractionsEnabled}
              />
            }
            onReply={onComment}
          />
        }
        prompt={leadRecord?.generationInfo?.prompt}
        publishedAt={post.publishedAt ?? post.createdAt}
        reblogCount={post.reblogCount}
        reblogSourceAuthorName={attribution?.author.name}
        reblogSourceUnavailable={attribution?.sourceUnavailable}
        socialInteractionsEnabled={socialInteractionsEnabled}
        sourceWorkId={templateWork?.id}
        stateChips={
          post.pinned
            ? [
                {
                  key: 'pinned',
                  label: _('SfjB6t' /* Pinned */),
                  icon: PushPinIcon,
                  tone: 'primary',
                },
              ]
            : []
        }
        tags={post.tags}
        templateId={templateWork?.templateId}
        title={view.title}
        viewerLiked={post.viewerLiked}
        viewerSaved={post.viewerSaved}
      />
      <GalleryDetailMoreActionsSheet
        canDelete={canDelete}
        canReport={!session.isPending && !canDelete}
        deletePending={deletion.isPending}
        onClose={() => setIsMoreOpen(false)}
        onDelete={confirmDeletion}
        ownerId={author.id}
        ownerName={author.name}
        targetId={id}
        targetType="gallery_post"
        visible={isMoreOpen}
      />
    </>
  );
}

/** The comments as their section takes them, and the way to the next page. */
function usePostCommentsList(
  { id, comments: commentCount, commentsEnabled }: GalleryPost,
  returnTo: string,
) {
  const comments = usePostComments(id, COMMENTS_PER_PAGE);
  // Without them the list would be too short for the reader's place.
  const pages = useKept(comments.data?.pages);
  const run = useSocialActionGate(returnTo);
  const present = usePostInteractionFailurePresenter({ returnTo, postId: id });
  const { mutateAsync: setLike, pendingCommentIds } = useSetPostCommentLike(id);
  const socialInteractionsEnabled = useGallerySocialInteractionsEnabled();

  const view = queryView(comments);
  const { isFetchingNextPage, isFetchNextPageError } = comments;
  const loadNextPage = pageLoader(comments);
  return {
    loadMore: (hasMoved: boolean) => {
      // One that has failed comes with a movement: tried again by itself, it would fail for ever.
      if (isFetchingNextPage || (isFetchNextPageError && !hasMoved)) return undefined;
      return loadNextPage();
    },
    section: {
      actionsEnabled: socialInteractionsEnabled && commentsEnabled,
      commentCount,
      comments: joinPages(pages, comments.data ? commentsOf : unmarkedCommentsOf),
      footer: <ListFooter query={comments} />,
      isError: view === 'failed' || view === 'offline',
      isPending: view === 'loading' && !pages,
      onRetry: comments.refetch,
      onToggleLike: ({ id: commentId, viewerLiked }: GalleryPostComment) =>
        run(() => {
          setLike({ commentId, liked: !viewerLiked }).catch((error) => present('like', error));
        }),
      pendingLikeCommentIds: pendingCommentIds,
    },
  };
}

type CommentPage = { comments: GalleryPostComment[] };
const commentsOf = (page: CommentPage) => page.comments;
const unmarked = <Comment,>(comment: Comment) => ({ ...comment, viewerLiked: false });
const unmarkedCommentsOf = (page: CommentPage) =>
  page.comments.map((comment) => ({
    ...unmarked(comment),
    replies: comment.replies.map(unmarked),
  }));
