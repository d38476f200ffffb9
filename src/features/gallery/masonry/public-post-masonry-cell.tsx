import { useLingui } from '@lingui/react';
import { Pressable, StyleSheet, View } from 'react-native';

import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Typography } from '@/components/ui/typography';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import {
  type GalleryPostCover,
  getGalleryPostCoverUrl,
  type PostDisplayContent,
  resolveGalleryPostCover,
  resolvePostDisplayContent,
} from '../posts/post-display';
import { ReblogCredit } from '../posts/reblog-credit';
import type { GalleryPost } from '../posts/schema';
import { CardLikes } from './card-likes';
import { GALLERY_MASONRY_CELL_INSET } from './card-masonry-list';
import { MasonryMedia } from './masonry-media';

type CellProps = { post: GalleryPost };

/** A post in a grid. One without a picture takes no place there. */
export function PublicPostMasonryCell({ post }: CellProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const display = useInLanguage(() => resolvePostDisplayContent(post));
  const cover = resolveGalleryPostCover(post.id, display);
  if (!cover) return null;

  const { workId } = cover;
  const open = () =>
    navigation.push({
      pathname: '/gallery/post/[id]',
      params: { id: post.id, ...(workId && { workId }) },
    });
  return (
    <View style={styles.cell} testID={`public-post-masonry-cell-${post.id}`}>
      <Pressable
        accessibilityLabel={_('G0sFVb' /* View work {title} */, { title: display.title })}
        className="media-tile active:opacity-pressed"
        onPress={open}
        role="button"
        testID={`public-post-masonry-card-${post.id}`}
      >
        <Cover postId={post.id} cover={cover} />
        <Caption post={post} display={display} />
      </Pressable>
    </View>
  );
}

function Cover({ postId, cover }: { postId: string; cover: GalleryPostCover }) {
  const { key: id, width, height } = cover;
  const uri = getGalleryPostCoverUrl(cover, 'card');
  // Kept under its address alone, the picture also shows at once on the page of the post.
  const media = { id, uri, width, height, cacheKey: uri };
  return (
    <MasonryMedia
      className="media-tile-media"
      imageDelivery="source"
      media={media}
      testID={`public-post-masonry-media-${postId}`}
      transition={140}
    />
  );
}

function Caption({ post, display }: { post: GalleryPost; display: PostDisplayContent }) {
  const { id, author, viewerLiked, likeCount } = post;
  const { title, attribution } = display;
  return (
    <View className="gap-1 media-tile-content">
      <Typography className="text-sm" numberOfLines={2} weight="semibold">
        {title}
      </Typography>
      {attribution && (
        <ReblogCredit authorName={attribution.author.name} className="gap-1" iconSize={12} />
      )}
      <View className="flex-row items-center gap-1.5">
        <RecycledUserAvatar
          className="size-5"
          name={author.name}
          recyclingKey={`${id}:author:${author.id}`}
          uri={author.image}
        />
        <Typography className="flex-1 text-xs text-muted-foreground" numberOfLines={1}>
          {author.name}
        </Typography>
        <CardLikes
          count={likeCount}
          isLiked={viewerLiked}
          testID={`public-post-masonry-like-icon-${id}`}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  cell: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET, paddingBottom: 16 },
});
