import { useLingui } from '@lingui/react';
import { useIsFetching } from '@tanstack/react-query';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { confirm } from '@/components/ui/alert-dialog';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { Panel } from '@/components/ui/panel';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import {
  useDeleteImage,
  useReorderImages,
  useSetMainImage,
} from '@/features/product/managed/mutations';
import { productManageKeys } from '@/features/product/managed/queries';
import type { ManagedProduct, ManagedProductImage } from '@/features/product/managed/schema';

import { SectionTitle } from '../section-title';
import { useReport } from '../use-report';
import { type ImageGroup, GROUPS, imagesOfType } from './image-groups';
import { ImageGrid, type PageScroll } from './image-grid';
import { useImageTypeLabel } from './image-type-label';
import { ImageViewerActionBar } from './image-viewer-action-bar';
import { useImageUpload } from './use-image-upload';

type ProductImagesSectionProps = { product: ManagedProduct; pageScroll: PageScroll };

/** The pictures that creators choose themselves: add, order, look at and delete them. */
export function ProductImagesSection({ product, pageScroll }: ProductImagesSectionProps) {
  const { _ } = useLingui();
  const { id, images, permissions } = product;
  const report = useReport();
  const { add, progress } = useImageUpload(id);
  const { mutateAsync: reorderImages, isPending: isReordering } = useReorderImages(id);
  const { mutateAsync: setMainImage, isPending: isSettingMain } = useSetMainImage(id);
  const { mutateAsync: deleteImage, isPending: isDeleting } = useDeleteImage(id);
  const isBusy = progress !== undefined || isReordering || isSettingMain || isDeleting;
  // Until the product has been read again, the viewer still shows what was true before.
  const isReading = useIsFetching({ queryKey: productManageKeys.detail(id) }) > 0;
  const typeLabel = useImageTypeLabel();
  const [position, setPosition] = useState<number | null>(null);

  const groups = GROUPS.map((group) => ({ ...group, list: imagesOfType(images, group.imageType) }));
  const viewed = groups.flatMap(({ list }) => list);
  const open = (image: ManagedProductImage) => {
    const index = viewed.findIndex(({ id: imageId }) => imageId === image.id);
    if (index >= 0) setPosition(index);
  };

  const operationFailed = () => _('LE7-P_' /* That didn't work */);
  const reorder = async ({ imageType }: ImageGroup, order: ManagedProductImage[]) => {
    const known = imagesOfType(images, imageType);
    const isSame =
      known.length === order.length && known.every((image, index) => image.id === order[index]?.id);
    if (isSame) return;
    const items = order.map((image, sortOrder) => ({ imageId: image.id, sortOrder }));
    await report(reorderImages({ imageType, items }), _('ZSvjwi' /* Image order saved */), () =>
      _('qrTcxl' /* Couldn't save the image order. Please try again. */),
    );
  };
  const remove = async (image: ManagedProductImage) => {
    const isLast = viewed.length <= 1;
    const isGone = await report(deleteImage(image.id), _('KVfkfn' /* Deleted */), () =>
      _('DX31Ex' /* Delete failed */),
    );
    if (isGone && isLast) setPosition(null);
  };
  const confirmRemoval = (image: ManagedProductImage) =>
    confirm({
      title: _('sqN0V5' /* Delete this image? */),
      message: _('Hp-vNc' /* Buyers will no longer see it, and it can't be restored */),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => void remove(image),
    });

  return (
    <Panel className="mx-page-gutter gap-5">
      <View className="flex-row items-center gap-2">
        <SectionTitle>{_('EIRjo2' /* Manage images */)}</SectionTitle>
        {progress && (
          <View className="ml-auto flex-row items-center gap-1.5">
            <Spinner size="sm" />
            <Typography aria-live="polite" className="text-xs" color="muted">
              {_('p6qmL-' /* Uploading {0}/{1} */, { 0: progress.done, 1: progress.total })}
            </Typography>
          </View>
        )}
      </View>
      {groups.map((group) => {
        const canReorder = permissions.canReorderImages && group.list.length > 1;
        return (
          <View
            className="gap-2"
            key={group.imageType}
            testID={`product-images-${group.imageType}`}
          >
            <View className="flex-row items-center gap-2">
              <View className="flex-1">
                <Typography className="text-sm" weight="semibold">
                  {_(group.title)}
                </Typography>
                <Typography className="text-xs" color="muted">
                  {_(group.hint)}
                  {canReorder && ` · ${_('t80tVO' /* Hold and drag to reorder */)}`}
                </Typography>
              </View>
              {permissions.canAppendImages && (
                <AddButton disabled={isBusy} onPress={() => void add(group.imageType)} />
              )}
            </View>
            <ImageGrid
              canReorder={canReorder}
              list={group.list}
              onPressImage={open}
              onReorder={(order) => reorder(group, order)}
              pageScroll={pageScroll}
            />
          </View>
        );
      })}
      <ImageViewerModal
        images={viewed}
        initialIndex={position ?? 0}
        onClose={() => setPosition(null)}
        renderBottomBar={(index) => {
          const image = viewed[index];
          return (
            image && (
              <ImageViewerActionBar
                canDelete={permissions.canDeleteImages && !image.isSystemSeeded}
                canSetMain={permissions.canSetMainCover}
                image={image}
                isPending={isBusy || isReading}
                onDelete={() => confirmRemoval(image)}
                onSetMain={() =>
                  void report(
                    setMainImage(image.id),
                    _('AbMFUQ' /* Set as cover */),
                    operationFailed,
                  )
                }
                typeLabel={typeLabel(image.imageType)}
              />
            )
          );
        }}
        visible={position !== null}
      />
    </Panel>
  );
}

function AddButton({ disabled, onPress }: { disabled: boolean; onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <Pressable
      {...ariaState({ disabled })}
      className={cn(
        'min-h-10 flex-row items-center gap-1 rounded-full bg-secondary px-3 active:bg-surface-pressed',
        disabled && 'opacity-50',
      )}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      role="button"
    >
      <Icon as={PlusIcon} size={16} />
      <Typography className="text-sm" weight="semibold">
        {_('Btmkds' /* Add */)}
      </Typography>
    </Pressable>
  );
}
