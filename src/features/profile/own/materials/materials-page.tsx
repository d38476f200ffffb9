import { useLingui } from '@lingui/react';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { useState } from 'react';
import { Pressable } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { ListEnd, ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { Skeleton } from '@/components/ui/skeleton';
import { TileImage } from '@/components/ui/tile-image';
import { pageLoader, useFetchUntilVisible } from '@/data/paging';
import { useUntilAnswered } from '@/data/until-answered';
import type { UserAsset } from '@/features/gallery/user-assets/schema';
import { useUserAssets } from '@/features/gallery/user-assets/queries';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';
import { isImageMimeType } from '@/lib/image-media-type';
import { joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';

import { resolveProfileGridColumnCount, resolveProfileGridItemSize } from '../../profile-grid';
import { CollapsingGrid, type ProfilePage } from '../collapsing-grid';

/** The pictures that the user has uploaded or generated. */
export function MaterialsPage({ page }: { page: ProfilePage }) {
  const { _ } = useLingui();
  const query = useUntilAnswered(useUserAssets());
  const pictures = joinPages(query.data?.pages, picturesOf);
  const isSearching = useFetchUntilVisible(pictures.length, query);
  const view = queryView(query);
  const [openIndex, setOpenIndex] = useState<number | null>(null);

  const side = resolveProfileGridItemSize(
    page.width,
    resolveProfileGridColumnCount(page.width, 'dense'),
  );
  const imageDelivery = selectImageDeliveryPreset(Math.max(Math.floor(side), 1));
  return (
    <>
      <CollapsingGrid
        density="dense"
        empty={
          view === 'ready' ? (
            <EmptyState icon={ImagesIcon} title={_('yB0Hxo' /* No images yet */)} />
          ) : (
            <LoadError
              onRetry={query.refetch}
              title={_('SYgD99' /* Couldn't load your images */)}
            />
          )
        }
        footer={query.hasNextPage ? <ListFooter query={query} /> : <ListEnd />}
        isLoading={view === 'loading' || isSearching}
        items={pictures}
        keyOf={({ id }) => id}
        onEndReached={pageLoader(query)}
        onRefresh={query.refetch}
        page={page}
        renderCell={({ id, url }, index) => (
          <Pressable
            accessibilityLabel={_('kto9Mf' /* View image */)}
            className="aspect-square overflow-hidden rounded-card-tight bg-muted-surface active:opacity-75"
            onPress={() => setOpenIndex(index)}
            role="button"
            testID={`profile-material-${id}`}
          >
            <TileImage
              accessible={false}
              imageDelivery={imageDelivery}
              recyclingKey={id}
              source={url}
            />
          </Pressable>
        )}
        renderSkeleton={() => <Skeleton className="aspect-square w-full rounded-card-tight" />}
        refreshTestID="profile-materials-refresh-control"
        skeletonTestID="profile-materials-skeleton"
        testID="profile-materials-scroll"
      />
      <ImageViewerModal
        images={pictures}
        initialIndex={openIndex ?? 0}
        onClose={() => setOpenIndex(null)}
        visible={openIndex !== null}
      />
    </>
  );
}

/** The server does not know the type of each picture. */
const picturesOf = ({ items }: { items: UserAsset[] }) =>
  items.filter(({ contentType }) => !contentType || isImageMimeType(contentType));
