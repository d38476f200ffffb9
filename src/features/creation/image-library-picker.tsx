/*
 * Shows a row of tabs above one grid of pictures. The open tab comes from the host and the chosen
 * album from `photoLibrary`, so a press only calls back, and the new choice arrives with the next
 * render. Whether a picture is being taken over is worked out at the top: the grids read it from
 * context, the notice gets it as a prop, and the chips ask a function at the moment of the press.
 * With limited access to photos, a notice with a button joins the tabs above the grid.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Chip, ChipLabel } from '@/components/ui/chip';
import { cn } from '@/components/ui/class-names';
import { FlashList } from '@/components/ui/list';
import { showError } from '@/components/ui/toast';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { getLogger } from '@/lib/logger';
import { useBusyRun } from '@/lib/one-run';
import { useNewest } from '@/lib/use-newest';

import type { DevicePhotoLibrary } from './device-photo-library';
import { getPhotoAlbumOptions } from './photo-album-options';
import { DevicePhotoGrid, UserAssetGrid } from './picker-grids';
import type { ImageLibraryPickerProps } from './picker-types';
import { BusyContext, ProcessingContext } from './picker-views';

/** Photos of the phone and pictures of the user's library, to pick one of them. */
export function ImageLibraryPicker(props: ImageLibraryPickerProps) {
  const { showMaterials = true, photoLibrary, onControlsHeightChange } = props;
  // Without materials there is no chip for them, so a host that still passes 'materials' gets the
  // album grid instead of one that no tab leads to.
  const tab = showMaterials ? props.tab : 'album';
  const processingId = props.processingPhotoId ?? props.processingMaterialId;
  // Null is what stands for "nothing is being taken over". An undefined id on both sides would
  // count as busy and keep the chips from answering.
  const isBusy = Boolean(props.disabled) || processingId !== null;
  // Chips ask when they are pressed: rendering each of them anew would hold up the tile that shows
  // what is being taken over. Tiles need not ask, because the host takes one picture at a time.
  const isBusyNow = useNewest(isBusy);
  const { selectedAlbumId, accessPrivileges } = photoLibrary;
  // The limit concerns photos of the phone, so the notice stays away from the library tab. It
  // brings its own vertical padding, which is why the controls drop theirs while it shows.
  const isLimited = tab === 'album' && accessPrivileges === 'limited';
  // The measured height includes the notice, so the host hears of a new height when it comes or
  // goes. The key gives each album a grid of its own: a change of album mounts a new one, and no
  // scroll position or other state is carried over.
  return (
    <View className="flex-1" aria-disabled={isBusy} testID="image-library-picker">
      <View
        className={cn(!isLimited && 'pb-3')}
        onLayout={({ nativeEvent }) => onControlsHeightChange?.(nativeEvent.layout.height)}
        testID="image-library-controls"
      >
        <AlbumTabs
          isBusyNow={isBusyNow}
          onTabChange={props.onTabChange}
          photoLibrary={photoLibrary}
          showMaterials={showMaterials}
          tab={tab}
        />
        {isLimited && <LimitedPhotoAccessNotice disabled={isBusy} photoLibrary={photoLibrary} />}
      </View>
      <ProcessingContext value={processingId}>
        <BusyContext value={isBusy}>
          {tab === 'materials' ? (
            <UserAssetGrid {...props} />
          ) : (
            <DevicePhotoGrid
              {...props}
              key={selectedAlbumId ?? 'all'}
              isMixed={showMaterials && selectedAlbumId === null}
            />
          )}
        </BusyContext>
      </ProcessingContext>
    </View>
  );
}

type AlbumTabsProps = Pick<ImageLibraryPickerProps, 'tab' | 'onTabChange' | 'photoLibrary'> & {
  /**
   * False leaves out the library chip, but its title stays reserved, so an album of that name is
   * numbered all the same.
   */
  showMaterials: boolean;
  isBusyNow: () => boolean;
};

function AlbumTabs({ tab, onTabChange, photoLibrary, showMaterials, isBusyNow }: AlbumTabsProps) {
  const { _ } = useLingui();
  const { albums, selectedAlbumId, selectAlbum } = photoLibrary;
  const allPhotos = _('43w2GR' /* All photos */);
  const library = _('OUNIoo' /* My library */);
  // A null id stands for all photos. The prefix in the key keeps an album whose id happens to be
  // 'all' or 'materials' apart from the fixed tabs. Both conditions of `selected` count: with the
  // library open and `selectedAlbumId` still null, "All photos" must not light up as well.
  const albumTab = (albumId: string | null, title: string) => ({
    key: albumId === null ? 'all' : `album:${albumId}`,
    title,
    selected: tab === 'album' && selectedAlbumId === albumId,
    // Both calls are needed. Coming from the library, `selectAlbum` alone would leave the tab at
    // 'materials' and the library's grid on screen.
    onPress: () => {
      selectAlbum(albumId);
      onTabChange('album');
    },
  });
  // The fixed tabs come first, then the albums in the order that `getPhotoAlbumOptions` gives
  // them. Their titles are passed as reserved, so in English an album called "All photos" reads
  // "All photos 2".
  const tabs = [
    albumTab(null, allPhotos),
    ...(showMaterials
      ? [
          {
            key: 'materials',
            title: library,
            selected: tab === 'materials',
            onPress: () => onTabChange('materials'),
          },
        ]
      : []),
    ...getPhotoAlbumOptions(albums, _, [allPhotos, library]).map(({ id, title }) =>
      albumTab(id, title),
    ),
  ];
  // The negative margin and the equal padding inside belong together: chips scroll to the edges of
  // the page, while the first one still lines up with the content below.
  return (
    <View className="-mx-page-gutter h-12" role="tablist" testID="image-library-tabs">
      <FlashList
        contentContainerStyle={{ paddingHorizontal: SPACING_TOKENS.pageGutter }}
        data={tabs}
        horizontal
        keyExtractor={({ key }) => key}
        showsHorizontalScrollIndicator={false}
        renderItem={({ item: { title, selected, onPress } }) => (
          <View className="h-12 justify-center pr-2">
            <Chip
              accessibilityLabel={title}
              accessibilityState={{ selected }}
              className={cn(
                'min-h-9 rounded-full px-3.5',
                selected ? 'bg-control-brand!' : 'bg-muted-surface!',
              )}
              onPress={() => !isBusyNow() && onPress()}
              role="tab"
              size="lg"
            >
              <ChipLabel
                className={cn(
                  'text-sm font-medium',
                  selected ? 'text-control-on-brand!' : 'text-secondary-foreground!',
                )}
                numberOfLines={1}
              >
                {title}
              </ChipLabel>
            </Chip>
          </View>
        )}
      />
    </View>
  );
}

/** Android can show the app some photos only, and people forget that they chose so. */
function LimitedPhotoAccessNotice({
  photoLibrary,
  disabled,
}: {
  photoLibrary: DevicePhotoLibrary;
  disabled: boolean;
}) {
  const { _ } = useLingui();
  // The error ends in here, so the button can drop the promise with `void` and a failed request
  // leaves the notice in place for another try. `isAsking` keeps the button off until the request
  // is over.
  const [askForMore, isAsking] = useBusyRun(async () => {
    try {
      await photoLibrary.requestMoreAccess();
    } catch (error) {
      getLogger('UI').warn('打开相册授权失败', error);
      const text = _('Sx2Wjj' /* Couldn't change photo access. Please try again. */);
      showError(text);
    }
  });
  // The visible text is short and cut to one line, so screen readers get the full sentence from
  // the label.
  return (
    <View className="flex-row items-center gap-3 py-2" testID="image-library-limited-access-notice">
      <Typography
        accessibilityLabel={_('npq181' /* Parvelo can see only the photos you allowed */)}
        className="flex-1"
        color="muted"
        numberOfLines={1}
        type="body-sm"
      >
        {_('pMEI3U' /* Only photos you allowed */)}
      </Typography>
      <Button
        disabled={disabled || isAsking}
        onPress={() => void askForMore()}
        size="sm"
        variant="brand"
      >
        {_('ZqTLrw' /* Allow more */)}
      </Button>
    </View>
  );
}
