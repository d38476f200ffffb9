import { useLingui } from '@lingui/react';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { RepeatIcon } from 'phosphor-react-native/src/icons/Repeat';
import { type ReactNode, useEffect, useRef } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  ScrollView,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { UserAvatar } from '@/components/ui/avatar';
import { BackAction } from '@/components/ui/back-action';
import { cn } from '@/components/ui/class-names';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { PostEngagementRow } from '@/features/gallery/posts/post-engagement-row';
import { useAge } from '@/lib/i18n/use-age';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { resolveDetailBodySegments } from './body-segments';
import { DetailActions, type DetailActionsProps } from './detail-actions';
import { type DetailImage, ImmersiveGallery } from './immersive-gallery';
import { formatPublicationDay } from './publication-day';

/** This near to the end of the page, further comments are asked for. */
const COMMENTS_END_DISTANCE = 240;
/** React Native reports the height of new comments this much later; until then it counts as 0. */
const SIZES_REPORTED_AFTER_MS = 100;

type DetailAuthor = {
  id?: string;
  /** With it, the author's page can be opened. */
  username?: string | null;
  name: string;
  avatar?: string | null;
};

export type DetailStateChip = {
  key: string;
  label: string;
  icon: IconGlyph;
  tone: 'primary' | 'destructive' | 'default';
};

type PrototypeDetailSurfaceProps = Omit<DetailActionsProps, 'imageUrl'> & {
  images: readonly DetailImage[];
  author: DetailAuthor;
  title?: string | null;
  body?: string | null;
  tags: readonly string[];
  reblogSourceAuthorName?: string;
  reblogSourceUnavailable?: boolean;
  /** The reblogger's own words. */
  commentary?: string | null;
  onOpenReblogSource?: () => void;
  prompt?: string | null;
  publishedAt?: string | null;
  stateChips?: readonly DetailStateChip[];
  likeCount?: number;
  commentCount?: number;
  reblogCount?: number;
  viewerLiked?: boolean;
  viewerSaved?: boolean;
  socialInteractionsEnabled?: boolean;
  likePending?: boolean;
  reblogPending?: boolean;
  savePending?: boolean;
  onToggleLike?: () => void;
  onReblog?: () => void;
  onToggleSaved?: () => void;
  onMore?: () => void;
  postCommentsContent?: ReactNode;
  /**
   * The reader is near the end: because of a movement, or because the page is still too short for
   * one. After `false`, "not now", it is called again after the next render.
   */
  onPostCommentsEndReached?: (hasMoved: boolean) => unknown;
};

/** The page of a post or a work. Its screen loads the record and writes to the server. */
export function PrototypeDetailSurface({
  kind,
  images,
  author,
  title,
  body,
  tags,
  reblogSourceAuthorName,
  reblogSourceUnavailable = false,
  commentary,
  onOpenReblogSource,
  prompt,
  publishedAt,
  stateChips = [],
  onMore,
  postCommentsContent,
  onPostCommentsEndReached,
  ...props
}: PrototypeDetailSurfaceProps) {
  const insets = useSafeAreaInsets();
  const goBack = useGoBack();
  const scroller = useRef<ScrollView>(null);
  const commentsTop = useRef(0);
  const end = useEndWatch(onPostCommentsEndReached);
  const shown = images.filter(({ url }) => url?.trim());
  return (
    <View className="flex-1 bg-background">
      <View
        pointerEvents="none"
        style={{ height: insets.top }}
        testID={`${kind}-detail-safe-area`}
      />
      <ScrollView
        ref={scroller}
        bounces={false}
        className="flex-1"
        overScrollMode="never"
        scrollEventThrottle={16}
        showsVerticalScrollIndicator={false}
        testID={`${kind}-detail-scroll`}
        {...end}
      >
        <View testID={`${kind}-detail-header`}>
          {shown.length > 0 ? (
            <ImmersiveGallery images={shown} onBack={goBack} onMore={onMore} />
          ) : (
            <PlainHeader onBack={goBack} onMore={onMore} />
          )}
        </View>
        <DoubleTapShield
          className="w-full max-w-reading gap-4 self-center px-page-gutter pt-4"
          testID={`${kind}-detail-content-column`}
        >
          <AuthorRow author={author} publishedAt={publishedAt} />
          {stateChips.length > 0 && <StateChips chips={stateChips} />}
          {commentary ? (
            <Typography className="text-base-prose" testID={`${kind}-reblog-commentary`}>
              {commentary}
            </Typography>
          ) : null}
          {reblogSourceAuthorName ? (
            <ReblogAttribution
              authorName={reblogSourceAuthorName}
              isUnavailable={reblogSourceUnavailable}
              onPress={onOpenReblogSource}
              testID={`${kind}-reblog-attribution`}
            />
          ) : null}
          {title ? (
            <Typography className="text-xl" role="heading" weight="bold">
              {title}
            </Typography>
          ) : null}
          <Body body={body} tags={tags} testID={`${kind}-detail-body`} />
          {prompt?.trim() ? (
            <CreationDetails prompt={prompt.trim()} testID={`${kind}-creation-info`} />
          ) : null}
          {kind === 'post' && (
            <Engagement
              {...props}
              onOpenComments={() => scroller.current?.scrollTo({ y: commentsTop.current })}
            />
          )}
        </DoubleTapShield>
        {postCommentsContent && (
          <View
            className="w-full max-w-reading self-center px-page-gutter"
            onLayout={({ nativeEvent }) => {
              commentsTop.current = nativeEvent.layout.y;
            }}
            testID="post-comments-container"
          >
            {postCommentsContent}
          </View>
        )}
      </ScrollView>
      <DetailActions {...props} imageUrl={shown[0]?.url ?? undefined} kind={kind} />
    </View>
  );
}

/** What a scroll view has to report so that `onEnd` hears of its end. */
function useEndWatch(onEnd: PrototypeDetailSurfaceProps['onPostCommentsEndReached']) {
  const seen = useRef({ offset: 0, height: 0, content: 0 });
  const wasRefused = useRef(false);
  const check = (change: Partial<typeof seen.current>, hasMoved = false) => {
    Object.assign(seen.current, change);
    const { offset, height, content } = seen.current;
    // In a browser, a covered screen has no height.
    const isAtEnd = height > 0 && content - offset - height <= COMMENTS_END_DISTANCE;
    wasRefused.current = isAtEnd && onEnd?.(hasMoved) === false;
  };
  useEffect(() => {
    if (!wasRefused.current) return;
    const timer = setTimeout(() => check({}), SIZES_REPORTED_AFTER_MS);
    return () => clearTimeout(timer);
  });
  return {
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      check(
        {
          offset: nativeEvent.contentOffset.y,
          height: nativeEvent.layoutMeasurement.height,
          content: nativeEvent.contentSize.height,
        },
        true,
      ),
    onContentSizeChange: (_width: number, content: number) => check({ content }),
    onLayout: ({ nativeEvent }: { nativeEvent: { layout: { height: number } } }) =>
      check({ height: nativeEvent.layout.height }),
  };
}

type PlainHeaderProps = { onBack: () => void; onMore?: () => void };

function PlainHeader({ onBack, onMore }: PlainHeaderProps) {
  const { _ } = useLingui();
  return (
    <AppBar className="justify-between border-b border-border">
      <BackAction onPress={onBack} />
      {onMore && (
        <AppBarAction
          accessibilityLabel={_('yeH-N2' /* More actions */)}
          edge="trailing"
          onPress={onMore}
        >
          <Icon as={DotsThreeIcon} size={APP_BAR_LAYOUT.actionIconSize} weight="bold" />
        </AppBarAction>
      )}
    </AppBar>
  );
}

type AuthorRowProps = { author: DetailAuthor; publishedAt?: string | null };

function AuthorRow({ author: { username, name, avatar }, publishedAt }: AuthorRowProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const day = useAge(() => formatPublicationDay(publishedAt));
  const content = (
    <>
      <UserAvatar className="size-12" name={name} testID="detail-author-avatar" uri={avatar} />
      <View className="flex-1">
        <Typography className="text-base" numberOfLines={1} weight="semibold">
          {name}
        </Typography>
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {day}
        </Typography>
      </View>
    </>
  );
  if (!username) return <View className="flex-row items-center gap-3">{content}</View>;
  return (
    <Pressable
      accessibilityLabel={_('4Vaa2b' /* View creator {0} */, { 0: name })}
      className="flex-row items-center gap-3 active:opacity-pressed"
      onPress={() =>
        navigation.push({ pathname: '/gallery/author/[username]', params: { username } })
      }
      role="button"
    >
      {content}
    </Pressable>
  );
}

const CHIP_TONES = {
  primary: ['bg-surface-selected-brand', 'text-content-brand'],
  destructive: ['bg-danger-soft', 'text-on-danger-soft'],
  default: ['bg-secondary', 'text-secondary-foreground'],
} as const;

const StateChips = ({ chips }: { chips: readonly DetailStateChip[] }) => (
  <View className="flex-row flex-wrap gap-2">
    {chips.map(({ key, label, icon, tone }) => {
      const [surface, foreground] = CHIP_TONES[tone];
      return (
        <View
          key={key}
          className={cn('max-w-full flex-row gap-1.5 rounded-badge px-2 py-1', surface)}
        >
          <Icon as={icon} className={cn('mt-px', foreground)} size={16} />
          <Typography className={cn('min-w-0 shrink text-xs', foreground)} weight="medium">
            {label}
          </Typography>
        </View>
      );
    })}
  </View>
);

type ReblogAttributionProps = {
  authorName: string;
  isUnavailable: boolean;
  onPress?: () => void;
  testID: string;
};

function ReblogAttribution({ authorName, isUnavailable, onPress, testID }: ReblogAttributionProps) {
  const { _ } = useLingui();
  return (
    <Pressable
      accessibilityLabel={
        onPress && _('r2gXe4' /* View the original post by {authorName} */, { authorName })
      }
      className={cn('flex-row items-center gap-1.5', onPress && 'active:opacity-pressed')}
      disabled={!onPress}
      hitSlop={14}
      onPress={onPress}
      role={onPress && 'button'}
      testID={testID}
    >
      <Icon as={RepeatIcon} className="text-muted-foreground" size={16} />
      <Typography className="shrink text-sm text-muted-foreground" numberOfLines={2}>
        {isUnavailable
          ? _('A_JbDC' /* Reblogged from {authorName} (unavailable) */, { authorName })
          : _('9m4JQ1' /* Reblogged from {authorName} */, { authorName })}
      </Typography>
    </Pressable>
  );
}

type BodyProps = { body?: string | null; tags: readonly string[]; testID: string };

function Body({ body, tags, testID }: BodyProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const segments = resolveDetailBodySegments(body, tags);
  if (segments.length === 0) return null;
  return (
    <Typography className="text-base-prose" testID={testID}>
      {segments.map((segment, index) =>
        segment.type === 'text' ? (
          segment.value
        ) : (
          <Typography
            key={index}
            accessibilityLabel={_('ymx1NM' /* View tag {0} */, { 0: segment.tag })}
            className="text-base-prose text-content-brand"
            onPress={() =>
              navigation.push({ pathname: '/gallery/tag/[name]', params: { name: segment.tag } })
            }
            role="link"
          >
            {segment.value}
          </Typography>
        ),
      )}
    </Typography>
  );
}

function CreationDetails({ prompt, testID }: { prompt: string; testID: string }) {
  const { _ } = useLingui();
  return (
    <Panel compact className="gap-2" testID={testID}>
      <Typography className="text-sm" role="heading" weight="semibold">
        {_('F3SpwC' /* Creation details */)}
      </Typography>
      <Typography className="text-sm-prose text-muted-foreground" selectable>
        {prompt}
      </Typography>
    </Panel>
  );
}

type EngagementProps = Pick<
  PrototypeDetailSurfaceProps,
  | 'likeCount'
  | 'commentCount'
  | 'reblogCount'
  | 'viewerLiked'
  | 'viewerSaved'
  | 'socialInteractionsEnabled'
  | 'likePending'
  | 'reblogPending'
  | 'savePending'
  | 'onToggleLike'
  | 'onReblog'
  | 'onToggleSaved'
> & { onOpenComments: () => void };

const doNothing = () => {};

const Engagement = ({
  likeCount = 0,
  commentCount = 0,
  reblogCount = 0,
  viewerLiked = false,
  viewerSaved = false,
  socialInteractionsEnabled,
  likePending,
  reblogPending,
  savePending,
  onToggleLike = doNothing,
  onReblog = doNothing,
  onToggleSaved = doNothing,
  onOpenComments,
}: EngagementProps) => (
  <PostEngagementRow
    // Its icons stand in the middle of their targets; this way they meet the edge of the text.
    className="-mx-4"
    commentCount={commentCount}
    likeCount={likeCount}
    likePending={likePending}
    onOpenComments={onOpenComments}
    onReblog={onReblog}
    onToggleLike={onToggleLike}
    onToggleSaved={onToggleSaved}
    reblogCount={reblogCount}
    reblogPending={reblogPending}
    savePending={savePending}
    socialInteractionsEnabled={socialInteractionsEnabled}
    testID="post-detail-actions"
    viewerLiked={viewerLiked}
    viewerSaved={viewerSaved}
  />
);
