/*
 * Draws one post of the community feed, from the author line down to the tags. `CommunityFeedCard`
 * resolves what to display, then the cover from that, and the two results pick one of three
 * bodies: a quote around the source, a picture with its caption under the actions, or a panel of
 * text. Taps on picture, caption, panel and comments go to this post, while the quote's frame goes
 * to the root post. The parts below work from props, and the card keeps no follow state of its
 * own, so the caller must pass it in.
 */
import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Typography } from '@/components/ui/typography';
import { useAge } from '@/lib/i18n/use-age';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { type GuardedNavigation, useGuardedNavigation } from '@/navigation/guarded-navigation';

import { displayInCell } from '@/features/gallery/masonry/display-in-cell';
import { useResolvedAspectRatio } from '@/features/gallery/masonry/resolved-aspect-ratio';
import { FollowButton } from '@/features/gallery/posts/follow-button';
import { usePostActions } from '@/features/gallery/posts/post-actions';
import {
  type GalleryPostCover,
  getGalleryPostCoverUrl,
  type PostDisplayContent,
  resolveGalleryPostCover,
  resolvePostDisplayContent,
} from '@/features/gallery/posts/post-display';
import { PostEngagementRow } from '@/features/gallery/posts/post-engagement-row';
import { ReblogCredit } from '@/features/gallery/posts/reblog-credit';
import { ReblogQuote } from '@/features/gallery/posts/reblog-quote';
import { formatGalleryRelativeTime } from '@/features/gallery/posts/relative-time';
import type { GalleryPost } from '@/features/gallery/posts/schema';

const RETURN_TO = '/(tabs)/discover';
/**
 * A post with six tags shows its first four; the other two appear nowhere on the card.
 */
const MOST_TAGS = 4;
/**
 * Limits a title that has a body below it. A title standing alone gets the larger allowance of its
 * place instead, such as 4 lines in the caption or 8 in the panel.
 */
const TITLE_LINES = 2;
const TEXT_PANEL_LINES = 8;

type CommunityFeedCardProps = {
  post: GalleryPost;
  /** Without it there is no follow button, as on the viewer's own posts. */
  onFollowPress?: (post: GalleryPost) => void;
  /**
   * The caller owns both follow flags and has to pass new values after a toggle; the card just
   * hands them to the button.
   */
  isFollowing?: boolean;
  isFollowPending?: boolean;
  /**
   * Reaches the engagement row only. The follow button depends on `onFollowPress` alone, so a
   * caller that turns social actions off must leave that out as well.
   */
  socialInteractionsEnabled?: boolean;
};

/** A post in the community's feed, one in a row. */
export function CommunityFeedCard({
  post,
  onFollowPress,
  isFollowing = false,
  isFollowPending = false,
  socialInteractionsEnabled = true,
}: CommunityFeedCardProps) {
  const navigation = useGuardedNavigation();
  const display = useInLanguage(() => resolvePostDisplayContent(post));
  // Resolved from the display content and not from the post itself, so the two always belong
  // together. Without a cover the post gets a text layout, and the caption under the actions is
  // left out.
  const cover = resolveGalleryPostCover(post.id, display);
  // An attribution without `quotesSource` gives a credit line above the body. With it the source
  // is framed as a quote, which already holds title and body, so the caption under the actions is
  // dropped.
  const { attribution, quotesSource, commentary } = display;
  // One handler serves picture, text panel, caption and comments, and leads to this post even from
  // inside a quote. The quote's own frame opens `rootPostId`, or gets no handler when that is
  // empty.
  const open = () => openPost(navigation, post.id);
  return (
    <View className="mb-content-gap" testID={`discover-community-card-${post.id}`}>
      <View className="flex-row items-center gap-3 px-4 pb-2">
        <AuthorHeader navigation={navigation} post={post} />
        {onFollowPress && (
          <FollowButton
            displayName={post.author.name}
            isFollowing={isFollowing}
            isPending={isFollowPending}
            onPress={() => onFollowPress(post)}
          />
        )}
      </View>
      {commentary && (
        <View className="px-4 pb-3">
          <Typography
            className="text-base"
            numberOfLines={4}
            testID={`discover-community-commentary-${post.id}`}
          >
            {commentary}
          </Typography>
        </View>
      )}
      {attribution && !quotesSource && (
        <ReblogCredit
          authorName={attribution.author.name}
          className="px-4 pb-2"
          testID={`discover-community-attribution-${post.id}`}
        />
      )}
      {attribution && quotesSource ? (
        <ReblogQuote
          authorName={attribution.author.name}
          className="mx-4"
          onPress={
            attribution.rootPostId ? () => openPost(navigation, attribution.rootPostId) : undefined
          }
          testID={`discover-community-quote-${post.id}`}
          unavailable={attribution.sourceUnavailable}
        >
          {cover && (
            <PostMedia cover={cover} onPress={open} postId={post.id} title={display.title} />
          )}
          <PostText className={cover ? 'p-3' : 'px-3 pb-3'} display={display} lines={3} />
        </ReblogQuote>
      ) : cover ? (
        <View className="px-4">
          <PostMedia
            className="rounded-card-tight"
            cover={cover}
            onPress={open}
            postId={post.id}
            title={display.title}
          />
        </View>
      ) : (
        <TextPanel display={display} onPress={open} postId={post.id} />
      )}
      <PostActions
        onOpenComments={open}
        post={post}
        socialInteractionsEnabled={socialInteractionsEnabled}
      />
      {cover && !quotesSource && (
        <Pressable
          className="px-4 active:opacity-pressed"
          onPress={open}
          testID={`discover-community-caption-${post.id}`}
        >
          <PostText display={display} lines={4} />
        </Pressable>
      )}
      {post.tags.length > 0 && <Tags navigation={navigation} post={post} />}
      <View className="mx-4 mt-4 h-px bg-border" />
    </View>
  );
}

/**
 * The id travels as a route parameter, so a caller has only to say which post is meant: the card's
 * own or the quoted root.
 */
const openPost = (navigation: GuardedNavigation, id: string) =>
  navigation.push({ pathname: '/gallery/post/[id]', params: { id } });

/**
 * Navigation is handed down from the card, so header and tags push through the same guarded object
 * as the card's own taps.
 */
type PartProps = { post: GalleryPost; navigation: GuardedNavigation };

/**
 * The author page is addressed by username, so without one the press is disabled while name,
 * avatar and age still show.
 */
function AuthorHeader({ post, navigation }: PartProps) {
  const { _ } = useLingui();
  const { id, author } = post;
  // A post with no publishing time falls back to its creation time. The formatting is passed as a
  // function, which leaves the moment of running it to `useAge`.
  const age = useAge(() => formatGalleryRelativeTime(post.publishedAt ?? post.createdAt));
  return (
    <Pressable
      accessibilityLabel={_('4Vaa2b' /* View creator {0} */, { 0: author.name })}
      className="min-h-12 flex-1 flex-row items-center gap-2.5 active:opacity-pressed"
      disabled={!author.username}
      onPress={() =>
        navigation.push({
          pathname: '/gallery/author/[username]',
          params: { username: author.username },
        })
      }
      role="button"
      testID={`discover-community-header-${id}`}
    >
      <RecycledUserAvatar
        className="size-10"
        name={author.name}
        recyclingKey={`${id}:feed-author:${author.id}`}
        uri={author.image}
      />
      <View className="flex-1">
        <Typography className="text-sm" numberOfLines={1} weight="semibold">
          {author.name}
        </Typography>
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {age}
        </Typography>
      </View>
    </Pressable>
  );
}

type PostMediaProps = {
  cover: GalleryPostCover;
  /**
   * Serves the test ids only: `onPress` settles where a tap leads, and `cover.key` tells the
   * pictures apart.
   */
  postId: string;
  title: string;
  className?: string;
  onPress: () => void;
};

function PostMedia({ cover, postId, title, className = '', onPress }: PostMediaProps) {
  const { _ } = useLingui();
  // The attempt number ends up in the recycling key below. For a cover keyed `k`, going from
  // attempt 1 to 2 turns `k:community#1` into `k:community#2`, so the same cover counts as a
  // different picture.
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(cover.key);
  // The stated size gives the ratio to start from, 300 / 400 = 0.75 for instance, so the picture
  // has its space before the file arrives. The load event is later passed to the same hook.
  const { aspectRatio, onLoad } = useResolvedAspectRatio(cover.url, cover.width / cover.height);
  // May be the same address as `cover.url`. `isShrunk` below is true only when the two differ, so
  // it has to be compared with the very address that is given to the image.
  const uri = getGalleryPostCoverUrl(cover, 'card');
  const source = { uri };
  return (
    <Pressable
      accessibilityLabel={_('G0sFVb' /* View work {title} */, { title })}
      className="active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={`discover-community-media-${postId}`}
    >
      <Image
        containerClassName={`bg-media-preview-canvas ${className}`}
        containerStyle={{ aspectRatio }}
        imageDelivery="source"
        onError={onErrored}
        onLoad={(event) => {
          // Both hooks wait for this one event: the watchdog learns that the picture has loaded,
          // and the ratio hook receives the event itself. Dropping either call leaves its hook
          // without word of the load.
          onLoaded();
          onLoad(event);
        }}
        recyclingKey={`${cover.key}:community#${attempt}`}
        source={source}
        testID={`discover-community-image-${postId}`}
        transition={140}
        {...displayInCell({ ...cover, isShrunk: uri !== cover.url })}
      />
    </Pressable>
  );
}

/** Without a title of its own, a post of one line has it as its title, and nothing below. */
function bodyBelow(title: string, body: string): string | null {
  // Trimmed before the comparison, so title `Hello` with body ` Hello ` gives null. A body of
  // spaces becomes empty and gives null too, while `Hello there` under the same title is returned
  // as it is.
  const text = body.trim();
  return text === title ? null : text || null;
}

type PostTextProps = { display: PostDisplayContent; lines: number; className?: string };

/**
 * Shared by the quote and the caption. With `lines` at 4, a post with a body shows up to 2 lines
 * of title and 4 of body, and one without a body up to 4 lines of title.
 */
function PostText({ display: { title, body }, lines, className }: PostTextProps) {
  const text = bodyBelow(title, body);
  return (
    <View className={className}>
      <Typography className="text-sm" numberOfLines={text ? TITLE_LINES : lines} weight="semibold">
        {title}
      </Typography>
      {text && (
        <Typography className="mt-1 text-sm text-muted-foreground" numberOfLines={lines}>
          {text}
        </Typography>
      )}
    </View>
  );
}

type TextPanelProps = { display: PostDisplayContent; postId: string; onPress: () => void };

/**
 * Takes the place of picture and caption when a post outside a quote has no cover. A title with a
 * body gets 2 lines and the body 8; a title alone gets all 8. The whole panel is one press target.
 */
function TextPanel({ display: { title, body }, postId, onPress }: TextPanelProps) {
  const text = bodyBelow(title, body);
  return (
    <Pressable
      className="mx-4 rounded-card-compact bg-secondary p-4 active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={`discover-community-text-surface-${postId}`}
    >
      <Typography
        className="text-lg"
        numberOfLines={text ? TITLE_LINES : TEXT_PANEL_LINES}
        weight="bold"
      >
        {title}
      </Typography>
      {text && (
        <Typography
          className="mt-2 text-base text-secondary-foreground"
          numberOfLines={TEXT_PANEL_LINES}
        >
          {text}
        </Typography>
      )}
    </Pressable>
  );
}

type PostActionsProps = {
  post: GalleryPost;
  socialInteractionsEnabled: boolean;
  /**
   * The card passes its own `open` here, so the comments are reached through the post's page.
   */
  onOpenComments: () => void;
};

/**
 * The spread comes first, so the props named after it win where names coincide. Counts and viewer
 * flags are read from the post, so a change in them shows once the caller passes an updated post.
 */
function PostActions({ post, socialInteractionsEnabled, onOpenComments }: PostActionsProps) {
  return (
    <PostEngagementRow
      {...usePostActions(post, RETURN_TO)}
      commentCount={post.comments}
      likeCount={post.likeCount}
      onOpenComments={onOpenComments}
      reblogCount={post.reblogCount}
      socialInteractionsEnabled={socialInteractionsEnabled}
      testID={`discover-community-actions-${post.id}`}
      viewerLiked={post.viewerLiked}
      viewerSaved={post.viewerSaved}
    />
  );
}

/**
 * The card leaves this out for a post without tags, so no empty row takes up space. The place in
 * the list serves as the key, so a tag that occurs twice still gets two distinct keys.
 */
function Tags({ post, navigation }: PartProps) {
  const { _ } = useLingui();
  return (
    <View
      className="flex-row flex-wrap gap-x-3 px-4 pt-1"
      testID={`discover-community-tags-${post.id}`}
    >
      {post.tags.slice(0, MOST_TAGS).map((tag, index) => (
        <Pressable
          key={index}
          accessibilityLabel={_('xBzWTp' /* View tag {tag} */, { tag })}
          className="min-h-8 max-w-full justify-center active:opacity-pressed"
          hitSlop={6}
          onPress={() =>
            navigation.push({ pathname: '/gallery/tag/[name]', params: { name: tag } })
          }
          role="button"
        >
          <Typography className="text-sm text-content-brand" numberOfLines={1}>
            #{tag}
          </Typography>
        </Pressable>
      ))}
    </View>
  );
}
