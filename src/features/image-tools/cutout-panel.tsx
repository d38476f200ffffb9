/*
 * Offers three cards for one picture: the original, its subject and a sticker. CutoutPanel works
 * out from the given addresses what each card shows, whether it is selected and what a press does;
 * VariantCard only draws that. Nothing is stored here, so a finished cut-out appears once the
 * parent passes it in through cutouts.
 */
import { useLingui } from '@lingui/react';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { ScissorsIcon } from 'phosphor-react-native/src/icons/Scissors';
import { ShapesIcon } from 'phosphor-react-native/src/icons/Shapes';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import type { ImageSegmentMode } from '@/features/creation/image-segment';

import { ImageCutoutProgress } from './image-cutout-progress';

type CutoutPanelProps = {
  /** None while no picture is selected. */
  sourceUri: string | undefined;
  /** The cut-outs that were made from it. */
  cutouts: Partial<Record<ImageSegmentMode, string | null>>;
  /** The image that the picture shows. */
  shownUri: string | undefined;
  /**
   * The mode now being cut out, or null when none is. While it is set, both cut-out cards are
   * disabled, so a second run cannot be started from here; the original can still be pressed.
   */
  segmentingMode: ImageSegmentMode | null;
  /** Shows the source, or one of the cut-outs. */
  onShow: (which: 'source' | ImageSegmentMode) => void;
  /**
   * Called instead of onShow when the mode has no cut-out yet.
   */
  onCutout: (mode: ImageSegmentMode) => void;
  testIDPrefix: 'product-cutout' | 'artwork-cutout';
};

/** The picture as it came, and its two cut-outs, which are made at the first press. */
export function CutoutPanel({
  sourceUri,
  cutouts,
  shownUri,
  segmentingMode,
  onShow,
  onCutout,
  testIDPrefix,
}: CutoutPanelProps) {
  const { _ } = useLingui();
  const isEmpty = sourceUri === undefined;
  const cutoutCard = (mode: ImageSegmentMode, label: string, icon: IconGlyph) => {
    // A missing entry and a null one both become undefined, so either shows the icon and leads to
    // onCutout at a press.
    const uri = cutouts[mode] ?? undefined;
    // Only the card of the running mode gets the progress overlay and the changed label; the other
    // one is merely disabled.
    const isProcessing = segmentingMode === mode;
    return (
      <VariantCard
        disabled={isEmpty || segmentingMode !== null}
        icon={icon}
        label={isProcessing ? _('DIFB-_' /* Cutting out */) : label}
        onPress={() => (uri ? onShow(mode) : onCutout(mode))}
        progress={isProcessing && <ImageCutoutProgress testIDPrefix={testIDPrefix} />}
        selected={uri !== undefined && uri === shownUri}
        uri={uri}
      />
    );
  };
  // The checks for undefined matter in both kinds of card. With no picture selected, sourceUri and
  // shownUri may both be undefined, and comparing them alone would mark an empty card as selected.
  return (
    <View className="flex-row gap-2 px-page-gutter">
      <VariantCard
        disabled={isEmpty}
        icon={ImageIcon}
        label={_('qEDHIU' /* Original */)}
        onPress={() => onShow('source')}
        selected={!isEmpty && sourceUri === shownUri}
        uri={sourceUri}
      />
      {cutoutCard('subject', _('L2SxVK' /* Subject */), ScissorsIcon)}
      {cutoutCard('stamp', _('UD-cFp' /* Sticker */), ShapesIcon)}
    </View>
  );
}

type VariantCardProps = {
  label: string;
  uri: string | undefined;
  /** Stands in for a picture that is not there yet. */
  icon: IconGlyph;
  selected: boolean;
  disabled: boolean;
  /** Lies over the picture while it is being made. */
  progress?: ReactNode;
  onPress: () => void;
};

function VariantCard({
  label,
  uri,
  icon,
  selected,
  disabled,
  progress,
  onPress,
}: VariantCardProps) {
  // The overlay itself tells that work is going on. A cut-out card that is not running passes
  // false, and the original passes nothing; both count as idle.
  const processing = Boolean(progress);
  // Sets only the label's colour and weight. The thick border is kept for the selected card, so a
  // running card has a marked label but the plain border.
  const isMarked = selected || processing;
  // A running card is disabled too, but it is not dimmed, so that its progress stays clear to see.
  // It is announced as busy.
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
          <Icon
            as={icon}
            className={processing ? 'text-content-brand' : 'text-muted-foreground'}
            size={24}
          />
        )}
        <View
          className={cn(
            'absolute inset-0 rounded-media border border-border',
            selected && 'border-2 border-stroke-selected-brand',
          )}
        />
        {progress}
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
