/*
 * Shows the pictures of the user's library in a dialog and hands the chosen one to the caller. The
 * dialog works out the tile size from the window; the list inside loads page by page and has its
 * own displays for failure, an empty library and loading. A tap passes the asset on at once and
 * then touches it on the server, without waiting for the answer. Closing is up to the caller, who
 * controls `visible`.
 */
import { useLingui } from '@lingui/react';
import { FolderOpenIcon } from 'phosphor-react-native/src/icons/FolderOpen';
import { ImageSquareIcon } from 'phosphor-react-native/src/icons/ImageSquare';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import type { ReactNode } from 'react';
import { Pressable, useWindowDimensions, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { DialogDescription, DialogTitle } from '@/components/ui/dialog';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { Spinner } from '@/components/ui/spinner';
import { TileImage } from '@/components/ui/tile-image';
import { Typography } from '@/components/ui/typography';
import { pageLoader } from '@/data/paging';
import { GalleryApiError } from '@/features/gallery/api';
import type { UserAsset } from '@/features/gallery/user-assets/schema';
import { useTouchUserAsset } from '@/features/gallery/user-assets/mutations';
import { useUserAssets } from '@/features/gallery/user-assets/queries';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';
import { getLogger } from '@/lib/logger';

import { ClosableDialog } from './closable-dialog';

const PAGE = 30;
const COLUMNS = 3;
/**
 * The space between tiles. It enters the tile size, the side padding of the list and the bottom
 * margin of a tile, which have to agree.
 */
const GAP = 10;
const PADDING = 20;

const logger = getLogger('UI');

type TemplateImageSourceSheetProps = {
  visible: boolean;
  onSelectAsset: (asset: UserAsset) => void;
  onClose: () => void;
};

/** The pictures of the user's library, of which one goes into an input. */
export function TemplateImageSourceSheet({
  visible,
  onSelectAsset,
  onClose,
}: TemplateImageSourceSheetProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const { mutateAsync: touch } = useTouchUserAsset();
  // Leaves 24 points free on either side of a narrow window and stops growing at 420.
  const width = Math.min(window.width - 48, 420);
  // A window 390 wide gives a dialog of 342 and tiles of (342 - 40 - 20) / 3 = 94. Rounding down
  // keeps three tiles from being wider than the row.
  const tile = Math.floor((width - 2 * PADDING - (COLUMNS - 1) * GAP) / COLUMNS);

  // The caller comes first, so the choice takes effect whether or not the touch succeeds.
  const select = (asset: UserAsset) => {
    onSelectAsset(asset);
    // A failed touch is only logged, as the picture has been handed over already. Errors that do
    // not come from the gallery API have no code of their own and get a general one.
    touch(asset.id).catch((error: unknown) => {
      const errorCode = error instanceof GalleryApiError ? error.code : 'TOUCH_FAILED';
      logger.warn('Failed to touch selected template user asset', {
        userAssetId: asset.id,
        errorCode,
      });
    });
  };
  const title = _('2_DMsl' /* Choose from materials */);
  return (
    <ClosableDialog
      accessibilityLabel={title}
      closeLabel={_('4wwRQO' /* Close materials */)}
      height={Math.min(window.height * 0.64, 620)}
      onOpenChange={(open) => !open && onClose()}
      open={visible}
      width={width}
    >
      <View className="px-5 pt-5 pb-4">
        <DialogTitle className="pr-0 text-center font-bold">{title}</DialogTitle>
        <DialogDescription className="sr-only">
          {_('01YW9v' /* Choose a material image as the reference */)}
        </DialogDescription>
      </View>
      <Materials onSelect={select} tile={tile} />
    </ClosableDialog>
  );
}

type MaterialsProps = { tile: number; onSelect: (asset: UserAsset) => void };

/**
 * Takes the size from the dialog, because the list has to lay out columns that match it.
 */
function Materials({ tile, onSelect }: MaterialsProps) {
  const { _ } = useLingui();
  const assets = useUserAssets(PAGE);
  const { data, isError, refetch } = assets;
  const items = data?.pages.flatMap((page) => page.items) ?? [];

  // Asked before `isError`, so that a failure while loading a further page leaves the pictures
  // already there on screen.
  if (items.length === 0) {
    if (isError) {
      return (
        <Notice icon={WarningCircleIcon} text={_('UM5WFg' /* Couldn't load your library */)}>
          <Button
            accessibilityLabel={_('2xbwOo' /* Reread the material library */)}
            className="rounded-full"
            onPress={() => void refetch()}
            size="sm"
            variant="secondary"
          >
            {_('hbgBMb' /* Try again */)}
          </Button>
        </Notice>
      );
    }
    // Data without items means that the library was read and is empty; without data the first page
    // is still on its way.
    if (data)
      return <Notice icon={FolderOpenIcon} text={_('lZRluU' /* Images you use are kept here */)} />;
    return (
      <View className="flex-1 items-center justify-center gap-3">
        <Spinner />
        <Typography color="muted" type="body-sm">
          {_('dBVjTH' /* Loading your library */)}
        </Typography>
      </View>
    );
  }
  // FlashList gives each column an equal share. With 342 points and a padding of 20 - 5 = 15, a
  // column is 312 / 3 = 104 wide, and a centred tile of 94 leaves 5 on each side. That makes 10
  // between tiles and 15 + 5 = 20 at the edge.
  return (
    <FlashList
      contentContainerStyle={{ paddingHorizontal: PADDING - GAP / 2, paddingBottom: 12 }}
      data={items}
      keyExtractor={({ id }) => id}
      ListFooterComponent={<ListFooter query={assets} />}
      numColumns={COLUMNS}
      onEndReached={pageLoader(assets)}
      renderItem={({ item }) => <Tile asset={item} onPress={() => onSelect(item)} side={tile} />}
      showsVerticalScrollIndicator={false}
    />
  );
}

type TileProps = { asset: UserAsset; side: number; onPress: () => void };

/**
 * The button carries the label for screen readers, so the picture inside is hidden from them. An
 * asset without a name is read out without one.
 */
function Tile({ asset, side, onPress }: TileProps) {
  const { _ } = useLingui();
  const { id, name, url } = asset;
  // The list reuses its tiles for other assets while scrolling, hence the recycling key made from
  // the asset's id.
  return (
    <Pressable
      accessibilityLabel={_('EaPkkH' /* Select material {0} */, { 0: name ?? '' })}
      className="self-center overflow-hidden rounded-md bg-muted-surface active:opacity-pressed"
      onPress={onPress}
      role="button"
      style={{ width: side, height: side, marginBottom: GAP }}
    >
      <TileImage
        accessible={false}
        fallback={
          <View className="size-full items-center justify-center">
            <Icon as={ImageSquareIcon} className="text-muted-foreground" size={24} />
          </View>
        }
        imageDelivery={selectImageDeliveryPreset(side)}
        recyclingKey={`template-material-${id}`}
        source={url}
        transition={100}
      />
    </Pressable>
  );
}

type NoticeProps = { icon: IconGlyph; text: string; children?: ReactNode };

/**
 * Fills the space of the list when there are no tiles; `children` leaves room for a button, as the
 * failed load needs.
 */
const Notice = ({ icon, text, children }: NoticeProps) => (
  <View className="flex-1 items-center justify-center gap-3 px-6 pb-10">
    <Icon as={icon} className="text-muted-foreground" size={28} />
    <Typography align="center" color="muted" type="body-sm">
      {text}
    </Typography>
    {children}
  </View>
);
