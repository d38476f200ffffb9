import { useLingui } from '@lingui/react';
import { CameraIcon } from 'phosphor-react-native/src/icons/Camera';
import { FolderOpenIcon } from 'phosphor-react-native/src/icons/FolderOpen';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { type ComponentProps, use } from 'react';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { Typography } from '@/components/ui/typography';
import { useNewest } from '@/lib/use-newest';
import type { Photo } from '@/platform/photo-library';

import { mixByTime, PICKER_COLUMNS } from './picker-layout';
import type { ImageLibraryPickerProps, PickerMaterial } from './picker-types';
import {
  BusyContext,
  PickerError,
  PickerLoading,
  PickerNotice,
  PickerSkeletonRows,
  PickerThumbnail,
  PickerTile,
} from './picker-views';

const END_THRESHOLD = 0.35;

type PhotoItem = 'camera' | Photo | PickerMaterial;

function kindOf(item: PhotoItem) {
  if (item === 'camera') return 'camera';
  return 'url' in item ? 'material' : 'photo';
}
const keyOf = (item: PhotoItem) => (item === 'camera' ? item : `${kindOf(item)}:${item.id}`);

/** The camera, and behind it the phone's photos with the user's library between them. */
export function DevicePhotoGrid(props: ImageLibraryPickerProps & { isMixed: boolean }) {
  const { _ } = useLingui();
  // Taken from a rest object, these would be sorted anew at each render.
  const { isMixed, photoLibrary, materials } = props;
  const newest = useNewest(props);
  const tile = tileActions(newest);
  const { photos, status, hasMore, moreStatus, reload, loadMore } = photoLibrary;
  const mixedIn = isMixed ? materials : [];
  const pictures = mixByTime(mixedIn, photos, hasMore);
  const items: PhotoItem[] = ['camera', ...pictures];
  const hasMaterials =
    isMixed &&
    (materials.length > 0 ||
      props.materialsPending ||
      props.materialsError ||
      props.materialsHasNextPage);

  const isDenied = status === 'denied';
  const hasFailed = isDenied || status === 'error';
  const title = isDenied
    ? _('P8sMXx' /* No access to your photos */)
    : _('J4Suh4' /* Couldn't load your photos */);
  const retryLabel = _('jqBuHA' /* Load photos again */);
  if (hasFailed && photos.length === 0 && !hasMaterials) {
    return (
      <PickerError
        description={
          isDenied
            ? _('uHnzQd' /* Allow access to your photos to pick one here */)
            : _('prmChk' /* Please check permissions and try again */)
        }
        icon={isDenied ? ImagesIcon : WarningCircleIcon}
        onRetry={reload}
        retryLabel={retryLabel}
        title={title}
      />
    );
  }
  const handleEnd = () => {
    if (hasMore && moreStatus === 'idle') void loadMore();
    const isAllShown = pictures.length === mixedIn.length + photos.length;
    return isMixed && isAllShown && askForMoreMaterials(props);
  };
  return (
    <FlashList
      className="-mx-1"
      data={items}
      getItemType={kindOf}
      keyExtractor={keyOf}
      // A page of the user's library can land above what the user looks at.
      maintainVisibleContentPosition={{ disabled: !isMixed }}
      numColumns={PICKER_COLUMNS}
      onEndReached={handleEnd}
      onEndReachedThreshold={END_THRESHOLD}
      renderItem={({ item }) => <PhotoTile {...tile} item={item} />}
      testID="image-library-photo-list"
      ListFooterComponent={
        <>
          {isMixed && (
            <MaterialsFooter
              hasFailed={props.materialsError}
              hasNextFailed={props.materialsNextPageError}
              isWaiting={props.materialsPending || props.materialsFetchingNextPage}
              onLoadMore={() => newest().onLoadMoreMaterials()}
              onReload={() => newest().onRetryMaterials()}
            />
          )}
          {moreStatus === 'error' ? (
            <PhotoNotice onRetry={loadMore} text={_('mrPhot' /* Couldn't load more photos */)} />
          ) : (
            status === 'ready' &&
            items.length === 1 && (
              <Typography align="center" className="py-6" color="muted" type="body-sm">
                {_('JiQFYT' /* No photos here yet */)}
              </Typography>
            )
          )}
        </>
      }
      ListHeaderComponent={
        hasFailed ? (
          <PhotoNotice
            onRetry={reload}
            retryLabel={retryLabel}
            retryText={_('hbgBMb' /* Try again */)}
            text={title}
          />
        ) : null
      }
    />
  );
}

type TileProps = Pick<
  ImageLibraryPickerProps,
  'onTakePhoto' | 'onSelectPhoto' | 'onSelectMaterial'
>;

/** What the tiles need, and always the same: for anything new here, the list draws all of them again. */
function tileActions(newest: () => ImageLibraryPickerProps): TileProps {
  return {
    onTakePhoto: () => newest().onTakePhoto(),
    onSelectPhoto: (photo) => newest().onSelectPhoto(photo),
    onSelectMaterial: (material) => newest().onSelectMaterial(material),
  };
}

function PhotoTile({ item, ...props }: TileProps & { item: PhotoItem }) {
  const { _ } = useLingui();
  const { onTakePhoto, onSelectPhoto } = props;
  if (item === 'camera') {
    const label = _('uRT8Oa' /* Take photo */);
    return (
      <PickerTile accessibilityLabel={label} id="camera" onPress={onTakePhoto}>
        <View className="flex-1 items-center justify-center gap-1.5">
          <Icon as={CameraIcon} className="text-foreground" size={28} />
          <Typography align="center" type="body-xs">
            {label}
          </Typography>
        </View>
      </PickerTile>
    );
  }
  if ('url' in item) return <MaterialTile {...props} material={item} />;
  return (
    <PickerTile
      accessibilityLabel={_('6MQkms' /* Select album picture {0} */, { 0: item.filename })}
      id={item.id}
      onPress={() => onSelectPhoto(item)}
    >
      <PickerThumbnail id={keyOf(item)} uri={item.uri} />
    </PickerTile>
  );
}

function MaterialTile({
  material,
  onSelectMaterial,
}: Pick<TileProps, 'onSelectMaterial'> & { material: PickerMaterial }) {
  const { _ } = useLingui();
  return (
    <PickerTile
      accessibilityLabel={_('EaPkkH' /* Select material {0} */, { 0: material.name })}
      id={material.id}
      onPress={() => onSelectMaterial(material)}
    >
      <PickerThumbnail id={keyOf(material)} uri={material.url} />
    </PickerTile>
  );
}

/** The answer keeps the list asking while it stays at its end: a page may bring nothing to show. */
function askForMoreMaterials(props: ImageLibraryPickerProps): false {
  const isWaiting = props.materialsPending || props.materialsFetchingNextPage;
  const hasFailed = props.materialsError || props.materialsNextPageError;
  if (props.materialsHasNextPage && !isWaiting && !hasFailed) void props.onLoadMoreMaterials();
  return false;
}

/** Between photos, nothing is loaded again while one is being taken over. */
const PhotoNotice = (props: ComponentProps<typeof PickerNotice>) => (
  <PickerNotice disabled={use(BusyContext)} {...props} />
);

type MaterialsFooterProps = {
  isWaiting?: boolean;
  hasFailed?: boolean;
  hasNextFailed?: boolean;
  onReload: () => unknown;
  onLoadMore: () => unknown;
};

function MaterialsFooter({
  isWaiting,
  hasFailed,
  hasNextFailed,
  onReload,
  onLoadMore,
}: MaterialsFooterProps) {
  const { _ } = useLingui();
  if (isWaiting) {
    return (
      <View testID="image-library-material-loading-more">
        <PickerSkeletonRows rows={2} />
        <Typography align="center" className="pb-4" color="muted" type="body-sm">
          {_('dBVjTH' /* Loading your library */)}
        </Typography>
      </View>
    );
  }
  if (!hasFailed && !hasNextFailed) return null;
  return (
    <PhotoNotice
      onRetry={hasFailed ? onReload : onLoadMore}
      retryLabel={_('2xbwOo' /* Reread the material library */)}
      text={
        hasFailed
          ? _('UM5WFg' /* Couldn't load your library */)
          : _('oIJkec' /* Couldn't load more of your library */)
      }
    />
  );
}

/** The user's library alone. */
export function UserAssetGrid(props: ImageLibraryPickerProps) {
  const { _ } = useLingui();
  const { materials, materialsPending, materialsError, onRetryMaterials } = props;
  const newest = useNewest(props);
  const tile = tileActions(newest);
  if (materials.length === 0) {
    if (materialsPending) return <PickerLoading text={_('dBVjTH' /* Loading your library */)} />;
    if (materialsError) {
      return (
        <PickerError
          icon={WarningCircleIcon}
          onRetry={onRetryMaterials}
          retryLabel={_('2xbwOo' /* Reread the material library */)}
          title={_('UM5WFg' /* Couldn't load your library */)}
        />
      );
    }
    return (
      <EmptyState
        className="py-8"
        icon={FolderOpenIcon}
        isOnCard
        title={_('lZRluU' /* Images you use are kept here */)}
      />
    );
  }
  return (
    <FlashList
      className="-mx-1"
      data={materials}
      keyExtractor={({ id }) => id}
      numColumns={PICKER_COLUMNS}
      onEndReached={() => askForMoreMaterials(props)}
      onEndReachedThreshold={END_THRESHOLD}
      renderItem={({ item }) => <MaterialTile {...tile} material={item} />}
      testID="image-library-material-list"
      ListFooterComponent={
        props.materialsFetchingNextPage ? (
          <PickerSkeletonRows rows={2} />
        ) : props.materialsNextPageError ? (
          <PickerNotice
            onRetry={props.onLoadMoreMaterials}
            text={_('oIJkec' /* Couldn't load more of your library */)}
          />
        ) : null
      }
    />
  );
}
