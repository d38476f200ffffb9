import { useLingui } from '@lingui/react';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import { useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { type useAnimatedRef } from 'react-native-reanimated';
import Sortable from 'react-native-sortables';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useMoveActions } from '@/components/ui/move-actions';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { ManagedProductImage } from '@/features/product/managed/schema';

import { useImageTypeLabel } from './image-type-label';

const GAP = SPACING_TOKENS.gridGap;

export type PageScroll = ReturnType<typeof useAnimatedRef<Animated.ScrollView>>;

type ImageGridProps = {
  list: ManagedProductImage[];
  canReorder: boolean;
  onPressImage: (image: ManagedProductImage) => void;
  /** Ends once the new order is kept or refused. */
  onReorder: (list: ManagedProductImage[]) => Promise<void>;
  /** The page around moves along when a picture is dragged to its edge. */
  pageScroll: PageScroll;
};

export function ImageGrid({ list, canReorder, ...props }: ImageGridProps) {
  const { _ } = useLingui();
  if (canReorder) return <SortableImages list={list} {...props} />;
  if (list.length === 0) {
    return (
      <View className="items-center rounded-card-tight bg-muted-surface py-6">
        <Typography className="text-sm" color="muted">
          {_('4UnPkr' /* No images */)}
        </Typography>
      </View>
    );
  }
  return (
    <View className="flex-row flex-wrap gap-grid-gap">
      {list.map((image) => (
        <ImageCell image={image} key={image.id} onPress={() => props.onPressImage(image)} />
      ))}
    </View>
  );
}

type SortableImagesProps = Omit<ImageGridProps, 'canReorder'>;

function SortableImages({ list, onPressImage, onReorder, pageScroll }: SortableImagesProps) {
  // What the finger moves or has just dropped. A refresh must not move it meanwhile.
  const [held, setHeld] = useState<ManagedProductImage[] | null>(null);
  const shown = held ?? list;
  const drop = async (order: ManagedProductImage[]) => {
    setHeld(order);
    await onReorder(order);
    // By then the next picture may be on its way.
    setHeld((current) => (current === order ? null : current));
  };
  const pictures = shown.map(({ id }) => id).sort();
  return (
    <Sortable.Grid
      // Once a grid has taken in or lost a picture, Xiaomi's phones hear no touches of what lies below
      // (MatiPl01/react-native-sortables#611).
      key={pictures.join()}
      activeItemScale={1.08}
      activeItemShadowOpacity={0.22}
      columnGap={GAP}
      columns={4}
      data={shown}
      dragActivationDelay={180}
      hapticsEnabled={false}
      keyExtractor={({ id }) => id}
      onDragEnd={({ data }) => void drop(data)}
      onDragStart={() => setHeld([...shown])}
      renderItem={({ item, index }) => (
        <SortableCell
          image={item}
          index={index}
          list={shown}
          onMove={(order) => void drop(order)}
          onPress={() => onPressImage(item)}
        />
      )}
      rowGap={GAP}
      scrollableRef={pageScroll}
    />
  );
}

type ImageCellProps = { image: ManagedProductImage; onPress: () => void };

type SortableCellProps = ImageCellProps & {
  list: ManagedProductImage[];
  index: number;
  onMove: (list: ManagedProductImage[]) => void;
};

/** A press that drags must not open the picture as well, so the grid itself tells of taps. */
function SortableCell({ image, list, index, onMove, onPress }: SortableCellProps) {
  const label = useImageLabel(image);
  const { accessibilityActions, onAccessibilityAction } = useMoveActions(list, index, onMove);
  return (
    <Sortable.Touchable onTap={onPress}>
      <View
        accessibilityActions={[{ name: 'activate' }, ...accessibilityActions]}
        accessibilityLabel={`${label}, ${index + 1}/${list.length}`}
        accessible
        onAccessibilityAction={(event) => {
          if (event.nativeEvent.actionName === 'activate') onPress();
          else onAccessibilityAction(event);
        }}
        role="button"
      >
        <Thumbnail image={image} />
      </View>
    </Sortable.Touchable>
  );
}

function ImageCell({ image, onPress }: ImageCellProps) {
  return (
    <Pressable
      accessibilityLabel={useImageLabel(image)}
      className="w-18 active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <Thumbnail image={image} />
    </Pressable>
  );
}

function useImageLabel({ imageType, isMain, isSystemSeeded }: ManagedProductImage): string {
  const { _ } = useLingui();
  const typeLabel = useImageTypeLabel()(imageType);
  return [
    typeLabel,
    isMain && _('lYumc7' /* This is the current cover */),
    isSystemSeeded && _('vax9KS' /* System image */),
  ]
    .filter(Boolean)
    .join(', ');
}

function Thumbnail({ image }: { image: ManagedProductImage }) {
  const { _ } = useLingui();
  return (
    <View className="aspect-square overflow-hidden rounded-card-tight">
      <Image
        accessible={false}
        containerClassName="size-full"
        imageDelivery="card"
        source={image.url}
      />
      {image.isMain && (
        <View className="absolute top-1 left-1 rounded-badge bg-media-scrim px-1.5">
          <Typography className="text-2xs text-media-foreground" weight="semibold">
            {_('Y-fNKN' /* Cover */)}
          </Typography>
        </View>
      )}
      {image.isSystemSeeded && (
        <View className="absolute right-1 bottom-1 size-5 items-center justify-center rounded-full bg-media-scrim">
          <Icon as={LockSimpleIcon} className="text-media-foreground" size={12} />
        </View>
      )}
    </View>
  );
}
