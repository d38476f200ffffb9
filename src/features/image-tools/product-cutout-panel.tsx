/*
 * Offers three cards for the selected picture: the original, the subject and the sticker. A
 * cut-out that exists is selected by a press, and one that does not is requested from the caller,
 * so the same card does both in turn. Nothing is stored here; the artwork tells what has been
 * made, selectedUri which card is marked, and segmentingMode which one is busy.
 */
import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { ScissorsIcon } from 'phosphor-react-native/src/icons/Scissors';
import { ShapesIcon } from 'phosphor-react-native/src/icons/Shapes';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import type { ImageSegmentMode } from '@/features/creation/image-segment';
import {
  PRODUCT_ARTWORK_SOURCE_ID,
  type ProductArtwork,
  productArtworkVariant,
} from '@/features/quick-design/artwork';

import { ImageCutoutProgress } from './image-cutout-progress';

type ProductCutoutPanelProps = {
  /** None while no picture is selected. */
  artwork: ProductArtwork | undefined;
  /** The picture shown. */
  selectedUri: string | undefined;
  /**
   * The cut-out being made now, or null when none is.
   */
  segmentingMode: ImageSegmentMode | null;
  onSelect: (variantId: string) => void;
  onCutout: (mode: ImageSegmentMode) => void;
};

/** The picture as it came, and its two cut-outs, which are made at the first press. */
export function ProductCutoutPanel({
  artwork,
  selectedUri,
  segmentingMode,
  onSelect,
  onCutout,
}: ProductCutoutPanelProps) {
  const { _ } = useLingui();
  // Builds the card for one mode. It is a plain function rather than a component, so it can read
  // the props directly and does not remount its card at each render.
  const cutoutCard = (mode: ImageSegmentMode, label: string, icon: IconGlyph) => {
    // The mode 'stamp' is stored under the kind 'background-cutout'; the lookup below finds
    // nothing under the mode's own name.
    const kind = mode === 'subject' ? 'subject-cutout' : 'background-cutout';
    const variant = artwork && productArtworkVariant(artwork, kind);
    const isProcessing = segmentingMode === mode;
    // Both cut-out cards are off while either is being made, even one that is finished, but the
    // original can still be chosen. The check for undefined matters: with no variant and no
    // selected picture, both addresses are undefined and would compare as equal.
    return (
      <ProductVariantCard
        disabled={!artwork || segmentingMode !== null}
        icon={icon}
        label={isProcessing ? _('DIFB-_' /* Cutting out */) : label}
        onPress={() => (variant ? onSelect(variant.id) : onCutout(mode))}
        processing={isProcessing}
        selected={variant !== undefined && variant.uri === selectedUri}
        uri={variant?.uri}
      />
    );
  };
  return (
    <View className="flex-row gap-2 px-page-gutter">
      <ProductVariantCard
        disabled={!artwork}
        icon={ImageIcon}
        label={_('qEDHIU' /* Original */)}
        onPress={() => onSelect(PRODUCT_ARTWORK_SOURCE_ID)}
        selected={artwork !== undefined && artwork.sourceUri === selectedUri}
        uri={artwork?.sourceUri}
      />
      {cutoutCard('subject', _('L2SxVK' /* Subject */), ScissorsIcon)}
      {cutoutCard('stamp', _('UD-cFp' /* Sticker */), ShapesIcon)}
    </View>
  );
}

type ProductVariantCardProps = {
  label: string;
  /**
   * Undefined until the picture exists; the icon is drawn instead.
   */
  uri: string | undefined;
  /** Stands in for a picture that is not there yet. */
  icon: IconGlyph;
  selected: boolean;
  disabled: boolean;
  processing?: boolean;
  onPress: () => void;
};

/**
 * Draws one card from its props alone. The frame, the progress and the picture share a box that
 * clips them to its rounded corners.
 */
function ProductVariantCard({
  label,
  uri,
  icon,
  selected,
  disabled,
  processing = false,
  onPress,
}: ProductVariantCardProps) {
  // A card being processed gets the marked label before it is selected. While the subject is cut
  // out, its card is disabled but not dimmed, and the sticker card is disabled and dimmed.
  const isMarked = selected || processing;
  return (
    <Pressable
      {...ariaState({ selected, disabled, busy: processing })}
      accessibilityLabel={label}
      className={cn(
        'flex-1 gap-1 active:opacity-pressed',
        disabled && !processing && 'opacity-disabled',
      )}
      disabled={disabled}
      onPress={onPress}
      role="button"
    >
      <View className="h-20 items-center justify-center overflow-hidden rounded-media bg-muted-surface">
        {uri ? (
          <Image
            accessible={false}
            className="size-full"
            contentFit="contain"
            imageDelivery="source"
            source={uri}
          />
        ) : (
          <Icon as={icon} className="text-muted-foreground" size={24} />
        )}
        {selected && (
          <View className="absolute inset-0 rounded-media border-2 border-stroke-selected-brand" />
        )}
        {processing && <ImageCutoutProgress testIDPrefix="product-cutout" />}
      </View>
      <Typography
        align="center"
        className={cn('text-xs', isMarked && 'text-content-brand')}
        numberOfLines={1}
        weight={isMarked ? 'semibold' : 'normal'}
      >
        {label}
      </Typography>
    </Pressable>
  );
}
