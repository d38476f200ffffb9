import { useLingui } from '@lingui/react';
import { router } from 'expo-router';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { memo, type ReactNode, useRef, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { useLeaveWithScreen } from '@/components/ui/leave-with-screen';
import { showError, showToast } from '@/components/ui/toast';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useDesignStore } from '@/features/quick-design/design-store';
import { apiErrorMessage, contentModerationErrorMessage, readApiFailure } from '@/lib/api-errors';
import { inferImageMimeType } from '@/lib/image-media-type';
import { getLogger } from '@/lib/logger';
import { useOneRun } from '@/lib/one-run';
import { nextFrame, pause } from '@/lib/pause';
import { useIsMounted } from '@/lib/use-is-mounted';
import { topScreen } from '@/navigation/top-screen';
import type { Photo } from '@/platform/photo-library';

import { type AssetLibraryTarget, useCreationSessionStore } from './creation-session-store';
import type { CreationSource } from './creation-source';
import { useDevicePhotoLibrary } from './device-photo-library';
import { ImageLibraryPicker } from './image-library-picker';
import { type PickedImage, pickImageAsset, resolveMediaLibraryImage } from './pick-image';
import { getImageLibraryViewportHeight } from './picker-layout';
import type { PickerTab } from './picker-types';
import { useUserAssetLibrary } from './user-asset-library';

const ROWS_SHOWN = 3.5;

/** A photo that is on the phone only, because its upload failed. */
type LocalPick = { name?: string; source: CreationSource };

const logger = getLogger('UI');

type SheetProps = {
  target: AssetLibraryTarget;
  /** The sheet has left the screen. */
  onGone: () => void;
};

/** Where a picture for a creation is picked: a photo, a new one, or one of the user's library. */
export function UserAssetLibrarySheet({ target, onGone }: SheetProps) {
  const { _ } = useLingui();
  const library = useUserAssetLibrary();
  const [tab, setTab] = useState<PickerTab>('album');
  const [processingPhotoId, setProcessingPhotoId] = useState<string | null>(null);
  const [processingMaterialId, setProcessingMaterialId] = useState<string | null>(null);
  const [localPick, setLocalPick] = useState<LocalPick | null>(null);
  const [isVisible, setVisible] = useState(true);
  const photoLibrary = useDevicePhotoLibrary(isVisible);

  // A ref, because it is read before the next render.
  const isClosing = useRef(false);
  const isMounted = useIsMounted();
  const isWanted = () => !isClosing.current;
  const afterwards = useRef<(() => void) | null>(null);

  const close = () => {
    isClosing.current = true;
    setVisible(false);
  };
  const leave = () => {
    // What has been chosen still arrives when its user has signed in again.
    if (topScreen()?.name === '(auth)') setVisible(false);
    else close();
  };
  useLeaveWithScreen(leave, isVisible);

  const handOff = (source: CreationSource) => {
    if (!isWanted()) return;
    if (target === 'artwork-editor') {
      useCreationSessionStore.getState().start({ intent: 'design-artwork', source });
      const openEditor = () => router.push('/artwork-editor');
      if (isMounted()) afterwards.current = openEditor;
      else openEditor();
    } else if (target === 'artwork-layer') {
      useCreationSessionStore.getState().setPendingArtworkLayer(source);
    } else {
      // The sheet begins to leave first, and the product is drawn anew behind it.
      void nextFrame()
        .then(() => pause())
        .then(() => placeOnProduct(target, source));
    }
    close();
  };

  /** Runs one task at a time, and none once the sheet is closing. */
  const run = useOneRun(async (work: () => Promise<void>) => {
    if (isWanted()) await work();
  });

  const showFailure = (error: unknown, fallback: string) => {
    const { status } = readApiFailure(error);
    // A refusal has nothing to do with the connection, so the server's own reason is shown.
    const isRefused = status !== null && status >= 400 && status < 500;
    const text =
      contentModerationErrorMessage(error, {
        rejected: _('0QKx_8' /* This image didn't pass review. Replace it and try again. */),
        unavailable: _('ml3Ci8' /* Content review is unavailable. Please try again later. */),
      }) ?? (isRefused ? apiErrorMessage(error, fallback) : fallback);
    showError(text);
  };

  const save = ({ name, source }: LocalPick) => {
    const { uri, width, height, contentType } = source;
    return library.save({ workFileUri: uri, name, width, height, contentType });
  };

  const pick = (photoId: string, resolve: () => Promise<PickedImage | null>) =>
    run(async () => {
      setLocalPick(null);
      setProcessingPhotoId(photoId);
      try {
        const image = await resolve();
        if (image) await saveAndHandOff(toLocalPick(image));
      } catch (error) {
        if (isWanted()) {
          logger.error('Pick and upload user asset failed', error);
          const text = _('L9PCRh' /* This image can't be used. Try another one. */);
          showError(text);
        }
      }
      // On its way out, the sheet has no reason to draw all of its tiles again.
      if (isWanted()) setProcessingPhotoId(null);
    });

  const saveAndHandOff = async (picked: LocalPick) => {
    if (!isWanted()) return;
    try {
      handOff(await save(picked));
    } catch (error) {
      if (!isWanted()) return;
      logger.warn('Picked asset upload failed; retaining local work file', error);
      setLocalPick(picked);
      showFailure(error, _('mC_Ybg' /* Couldn't save the image. Check your connection. */));
    }
  };

  const retrySave = () =>
    run(async () => {
      if (!localPick) return;
      try {
        const saved = await save(localPick);
        setLocalPick(null);
        handOff(saved);
      } catch (error) {
        if (!isWanted()) return;
        logger.warn('Retry picked asset upload failed', error);
        showFailure(error, _('LdhT1Q' /* Still not saved. Please try again. */));
      }
    });

  const continueWithLocal = () => {
    if (!localPick) return;
    setLocalPick(null);
    const text = _('FsWIX0' /* Using the photo on this phone. It isn't in your library. */);
    showToast({ text, preset: 'info' });
    handOff(localPick.source);
  };

  const selectMaterial = (id: string) =>
    run(async () => {
      const item = library.items.find((each) => each.id === id);
      if (!item) return;
      setProcessingMaterialId(id);
      handOff(library.select(item));
      setProcessingMaterialId(null);
    });

  const { snapPoint, frameProps, setControlsHeight } = useSheetHeight();
  const title = _('NbEGUP' /* Choose an image */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      backdrop="blur"
      blurIntensity={60}
      bottomSpacing={0}
      draggable={false}
      handle={false}
      onClose={close}
      onDismissed={() => {
        onGone();
        afterwards.current?.();
      }}
      snapPoint={snapPoint}
      visible={isVisible}
    >
      <View className="flex-1 px-page-gutter pt-6" testID="creation-asset-library-sheet">
        <Typography className="text-lg" role="heading" weight="bold">
          {title}
        </Typography>
        <Typography color="muted" numberOfLines={1} type="body-xs">
          {_(purposeOf(target))}
        </Typography>
        {localPick && (
          <UnsavedNotice
            isSaving={library.isSaving}
            onContinue={continueWithLocal}
            onRetry={() => void retrySave()}
          />
        )}
        <View className="mt-4 flex-1" testID="creation-image-picker-layout" {...frameProps}>
          <StillOnTheWayDown isOpen={isVisible}>
            <ImageLibraryPicker
              disabled={library.isSaving}
              materials={library.items.map(({ id, name, thumbnailUri, createdAt, source }) => ({
                id,
                assetId: source.userAsset?.assetId ?? '',
                name,
                url: thumbnailUri,
                createdAt,
              }))}
              materialsError={library.status === 'error'}
              materialsFetchingNextPage={library.moreStatus === 'loading'}
              materialsHasNextPage={library.hasMore}
              materialsNextPageError={library.moreStatus === 'error'}
              materialsPending={library.status === 'loading'}
              onControlsHeightChange={setControlsHeight}
              onLoadMoreMaterials={library.loadMore}
              onRetryMaterials={library.reload}
              onSelectMaterial={({ id }) => void selectMaterial(id)}
              onSelectPhoto={(photo: Photo) =>
                void pick(photo.id, () => resolveMediaLibraryImage(photo))
              }
              onTabChange={setTab}
              onTakePhoto={() => void pick('camera', () => pickImageAsset('camera'))}
              photoLibrary={photoLibrary}
              processingMaterialId={processingMaterialId}
              processingPhotoId={processingPhotoId}
              tab={tab}
            />
          </StillOnTheWayDown>
        </View>
      </View>
    </BottomSheet>
  );
}

/** The library gets its new picture while the sheet leaves, which would hold up the motion. */
const StillOnTheWayDown = memo(
  ({ children }: { isOpen: boolean; children: ReactNode }) => children,
  (before, now) => !before.isOpen && !now.isOpen,
);
StillOnTheWayDown.displayName = 'StillOnTheWayDown';

function toLocalPick({ uri, width, height, mimeType, fileName }: PickedImage): LocalPick {
  const contentType = inferImageMimeType({ uri }) ?? mimeType ?? 'image/*';
  return { name: fileName ?? undefined, source: { uri, width, height, contentType } };
}

function placeOnProduct(target: AssetLibraryTarget, { uri, userAsset }: CreationSource): void {
  const design = useDesignStore.getState();
  if (target === 'product-placement') {
    design.setSideProductArtwork(uri, userAsset?.assetId);
    design.setPatternSelected(true);
  } else {
    design.addProductArtworkLayer(uri, userAsset?.assetId);
  }
  design.setStep('editor');
}

function purposeOf(target: AssetLibraryTarget): string {
  switch (target) {
    case 'product-placement':
      return useDesignStore.getState().activeSide === 'back'
        ? 'oMYaR2' /* It goes onto the back */
        : '_mKmTf'; /* It goes onto the front */
    case 'product-artwork':
      return 'Z99lkv'; /* Add it to this product */
    case 'artwork-layer':
      return '--0iNf'; /* Add to the current design */
    case 'artwork-editor':
      return '_imcRV'; /* Start a new artwork with it */
  }
}

/** Three and a half rows of pictures, which tells that there are more, unless the screen is small. */
function useSheetHeight() {
  const window = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const [frame, setFrame] = useState({ width: 0, y: 0 });
  const [controlsHeight, setControlsHeight] = useState(0);
  const isMeasured = frame.width > 0 && controlsHeight > 0;
  const wanted =
    frame.y +
    controlsHeight +
    getImageLibraryViewportHeight(frame.width, ROWS_SHOWN) +
    SPACING_TOKENS.panelInset +
    bottom;
  const most = window.height - top - SPACING_TOKENS.sectionGap;
  return {
    snapPoint: isMeasured ? Math.min(wanted, most) : ('70%' as const),
    setControlsHeight,
    frameProps: {
      onLayout: ({ nativeEvent }: { nativeEvent: { layout: { width: number; y: number } } }) => {
        const { width, y } = nativeEvent.layout;
        if (width !== frame.width || y !== frame.y) setFrame({ width, y });
      },
    },
  };
}

function UnsavedNotice({
  isSaving,
  onRetry,
  onContinue,
}: {
  isSaving: boolean;
  onRetry: () => void;
  onContinue: () => void;
}) {
  const { _ } = useLingui();
  return (
    <View className="mt-4 gap-3 rounded-card bg-muted-surface p-4">
      <View className="flex-row gap-3">
        <Icon as={CloudSlashIcon} className="text-warning" size={22} />
        <View className="flex-1 gap-0.5">
          <Typography type="body-sm" weight="semibold">
            {_('qaftWa' /* Not saved to your library */)}
          </Typography>
          <Typography color="muted" type="body-xs">
            {_('NoEqM0' /* You can save it again, or go on with the photo on this phone. */)}
          </Typography>
        </View>
      </View>
      <View className="flex-row gap-3">
        <Button
          className="flex-1"
          disabled={isSaving}
          onPress={onRetry}
          pending={isSaving}
          size="sm"
          variant="secondary"
        >
          {_('6cKYbX' /* Retry save */)}
        </Button>
        <Button className="flex-1" onPress={onContinue} size="sm">
          {_('EAY6zk' /* Continue */)}
        </Button>
      </View>
    </View>
  );
}
