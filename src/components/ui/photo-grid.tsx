/*
 * Lays out square photo tiles and the tile that adds another. Both kinds of tile draw themselves
 * inside a Cell, which decides their width and the space around them, so they line up in one
 * PhotoGrid. Nothing here holds state: what is busy, disabled or failed comes in as props, and
 * presses go straight to the caller's handlers.
 */
import { ImageBrokenIcon } from 'phosphor-react-native/src/icons/ImageBroken';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import type { ReactNode } from 'react';
import { Pressable, View, type ViewProps } from 'react-native';

import { ariaState, ariaValue } from './accessibility-state';
import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { Image, type ImageProps } from './image';
import { Spinner } from './spinner';
import { Typography } from './typography';

/** Holds `PhotoTile`s and an `AddPhotoTile`, three in a row unless the tiles have a size. */
export function PhotoGrid({ className, ...props }: ViewProps) {
  // The negative margin takes back the padding that each Cell has on its outer sides, so the tiles
  // reach the edges of the grid while the gaps between them remain. Changing one without the other
  // shifts the tiles.
  return <View className={cn('-m-1 flex-row flex-wrap', className)} {...props} />;
}

/**
 * Shared by both kinds of tile, so that they can be given the same size in one grid.
 */
type TileProps = {
  /** The side of the tile in dp; otherwise a third of the grid. */
  size?: number;
  testID?: string;
};

/**
 * The size is that of the inner square; the padding comes on top, so the cell takes up more room
 * than the size says. Without a size the cell is a third of the grid wide, the square fills it,
 * and its height follows from its width.
 */
const Cell = ({ size, children }: Pick<TileProps, 'size'> & { children: ReactNode }) => (
  <View className={cn('p-1', size === undefined && 'w-1/3')}>
    <View className="aspect-square" style={{ width: size }}>
      {children}
    </View>
  </View>
);

/**
 * Handed to Image as its fallback, centred on the tile's own muted surface.
 */
const UnreadablePhoto = () => (
  <View className="size-full items-center justify-center">
    <Icon as={ImageBrokenIcon} className="text-muted-foreground" />
  </View>
);

export type PhotoTileProps = TileProps & {
  source: ImageProps['source'];
  imageDelivery?: ImageProps['imageDelivery'];
  /** "none" for private photos, of which nothing may stay behind. */
  cachePolicy?: ImageProps['cachePolicy'];
  recyclingKey?: string;
  accessibilityLabel: string;
  accessibilityHint?: string;
  /**
   * Without it the tile has the role of an image, takes no presses and shows no pressed look.
   */
  onPress?: () => void;
  disabled?: boolean;
  /** With a label for its button, the photo can be taken out. */
  onRemove?: () => void;
  /**
   * The button shows only a cross, so this is its name for screen readers.
   */
  removeLabel?: string;
  isRemoveDisabled?: boolean;
  /** A spinner lies over the photo while something happens to it. */
  busy?: boolean;
  /** Takes the place of the spinner, for what waits or has failed. */
  statusIcon?: IconGlyph;
  /** One or two words over the lower edge, such as "Waiting" or "Failed". */
  status?: string;
};

export function PhotoTile({
  size,
  source,
  imageDelivery = 'source',
  cachePolicy,
  recyclingKey,
  accessibilityLabel,
  accessibilityHint,
  onPress,
  disabled = false,
  onRemove,
  removeLabel,
  isRemoveDisabled = false,
  busy = false,
  statusIcon,
  status,
  testID,
}: PhotoTileProps) {
  // A tile without onPress refuses presses but is not announced as disabled: only the disabled
  // prop reaches ariaState, since a plain picture is not a switched-off button. The status is
  // passed on as the accessibility value, next to the label. If both busy and statusIcon are
  // given, the icon is drawn and not the spinner. The remove button is a sibling of the tile's
  // Pressable, not a child, so it stays an element of its own and works even when the tile itself
  // is disabled.
  return (
    <Cell size={size}>
      <Pressable
        {...ariaState({ busy, disabled: disabled || undefined })}
        accessibilityHint={accessibilityHint}
        accessibilityLabel={accessibilityLabel}
        {...ariaValue(status)}
        className={cn(
          'size-full overflow-hidden rounded-card-tight bg-muted-surface',
          onPress && 'active:opacity-pressed',
        )}
        disabled={disabled || !onPress}
        onPress={onPress}
        role={onPress ? 'button' : 'img'}
        testID={testID}
      >
        <Image
          accessible={false}
          cachePolicy={cachePolicy}
          className="size-full"
          fallback={<UnreadablePhoto />}
          imageDelivery={imageDelivery}
          recyclingKey={recyclingKey}
          source={source}
        />
        {(busy || statusIcon) && (
          <View className="absolute inset-0 items-center justify-center bg-media-scrim">
            {statusIcon ? (
              <Icon as={statusIcon} className="text-media-foreground" />
            ) : (
              <Spinner colorToken="--color-media-foreground" size="sm" />
            )}
          </View>
        )}
        {status ? (
          <View className="absolute inset-x-0 bottom-0 bg-media-scrim px-1 py-0.5">
            <Typography
              align="center"
              className="text-2xs text-media-foreground"
              numberOfLines={1}
              weight="medium"
            >
              {status}
            </Typography>
          </View>
        ) : null}
      </Pressable>
      {onRemove && (
        <Pressable
          accessibilityLabel={removeLabel}
          aria-disabled={isRemoveDisabled}
          className="absolute top-1 right-1 size-6 items-center justify-center rounded-full bg-media-scrim active:opacity-pressed disabled:opacity-disabled"
          disabled={isRemoveDisabled}
          hitSlop={10}
          onPress={onRemove}
          role="button"
        >
          <Icon as={XIcon} className="text-media-foreground" size={12} weight="bold" />
        </Pressable>
      )}
    </Cell>
  );
}

export type AddPhotoTileProps = TileProps & {
  /** Stands under the icon, unless another caption does, and is read out. */
  label: string;
  /** Null for a tile too small for words. */
  caption?: string | null;
  /**
   * Gives way to the spinner while busy; the caption stays.
   */
  icon?: IconGlyph;
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
  spinnerTestID?: string;
};

/**
 * Leaving out the caption shows the label, because the default applies to undefined only; null
 * passes through and draws no words, while the label is still read out.
 */
export function AddPhotoTile({
  size,
  label,
  caption = label,
  icon = PlusIcon,
  busy = false,
  disabled = false,
  onPress,
  spinnerTestID,
  testID,
}: AddPhotoTileProps) {
  // Busy and disabled both block presses and are announced as disabled, but only disabled dims the
  // tile, so the spinner keeps its full strength.
  return (
    <Cell size={size}>
      <Pressable
        {...ariaState({ busy, disabled: disabled || busy })}
        accessibilityLabel={label}
        className={cn(
          'size-full items-center justify-center gap-1 rounded-card-tight border border-dashed border-input p-1 active:bg-surface-pressed',
          disabled && 'opacity-disabled',
        )}
        disabled={disabled || busy}
        onPress={onPress}
        role="button"
        testID={testID}
      >
        {busy ? (
          <Spinner colorToken="--color-muted-foreground" size="sm" testID={spinnerTestID} />
        ) : (
          <Icon as={icon} className="text-muted-foreground" size={24} />
        )}
        {caption && (
          <Typography align="center" className="text-xs-meta" color="muted" numberOfLines={3}>
            {caption}
          </Typography>
        )}
      </Pressable>
    </Cell>
  );
}
