import { Pressable, View } from 'react-native';

import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Typography } from '@/components/ui/typography';
import { formatDate, readDate } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import type { GalleryWorkSummary } from '../works/schema';
import { CardLikes } from './card-likes';
import { MasonryMedia } from './masonry-media';
import { hasPositiveAspectRatio } from './media-guards';

/** The server says how high a work is for its width, and a tile how wide for its height. */
export const galleryRatioToAspectRatio = (ratio: unknown, fallback = 1): number =>
  hasPositiveAspectRatio(ratio) ? 1 / ratio : fallback;

type MasonryWork = Pick<
  GalleryWorkSummary,
  'id' | 'title' | 'authorName' | 'authorAvatar' | 'likes' | 'postId' | 'publishedAt'
> & {
  image: string;
  aspectRatio: number;
};

const DAY = { month: 'numeric', day: 'numeric', timeZone: 'UTC' } as const;

/** The year only where it is another than this one. */
function publicationDay(publishedAt: string | null | undefined): string | null {
  const year = readDate(publishedAt)?.getUTCFullYear();
  const isThisYear = year === new Date().getUTCFullYear();
  return formatDate(publishedAt, isThisYear ? DAY : { ...DAY, year: 'numeric' });
}

/** A work in a grid. It opens the post that shows it, or else the work itself. */
export function GalleryMasonryWorkCard({ work }: { work: MasonryWork }) {
  const navigation = useGuardedNavigation();
  const { id, title, image, aspectRatio, authorName, authorAvatar, postId } = work;
  const media = { id: `gallery-work:${id}`, uri: image, aspectRatio };
  const open = () =>
    navigation.push(
      postId
        ? { pathname: '/gallery/post/[id]', params: { id: postId, workId: id } }
        : { pathname: '/gallery/work/[id]', params: { id } },
    );
  const day = useInLanguage(() => publicationDay(work.publishedAt));
  return (
    <Pressable
      className="media-tile active:opacity-pressed"
      onPress={open}
      role="button"
      testID={`gallery-masonry-work-card-${id}`}
    >
      <MasonryMedia
        className="media-tile-media"
        imageDelivery="card"
        media={media}
        testID={`gallery-masonry-work-card-${id}-media`}
      />
      <View className="gap-1 media-tile-content">
        <Typography className="text-sm" numberOfLines={2} weight="semibold">
          {title}
        </Typography>
        {/* Where a long date would leave no room for the name, it goes to a line of its own. */}
        <View className="flex-row flex-wrap items-center gap-x-1.5 gap-y-1">
          <View className="min-w-16 flex-1 flex-row items-center gap-1.5">
            <RecycledUserAvatar
              className="size-5"
              name={authorName}
              recyclingKey={`${id}:author-avatar`}
              uri={authorAvatar}
            />
            <Typography className="flex-1 text-xs text-muted-foreground" numberOfLines={1}>
              {authorName}
            </Typography>
          </View>
          <View className="ml-auto flex-row items-center gap-1.5">
            {day && <Typography className="text-xs text-muted-foreground">{day}</Typography>}
            <CardLikes count={work.likes} />
          </View>
        </View>
      </View>
    </Pressable>
  );
}
