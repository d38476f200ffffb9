import { useLingui } from '@lingui/react';
import { LinkSimpleIcon } from 'phosphor-react-native/src/icons/LinkSimple';
import { View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button, ButtonLabel } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { PriceText } from '@/components/ui/price-text';
import { SheetHeader } from '@/components/ui/sheet-header';
import { ShareIcon } from '@/components/ui/share-icon';
import { Typography } from '@/components/ui/typography';

import { useShare } from './use-share';

type ShareSheetProps = {
  visible: boolean;
  onClose: () => void;
  productId: string;
  title: string;
  /** Empty for a product without pictures. */
  imageUrl: string;
  displayPrice: string;
};

/** Sends a product on, by its link. */
export function ShareSheet({
  visible,
  onClose,
  productId,
  title,
  imageUrl,
  displayPrice,
}: ShareSheetProps) {
  const { _ } = useLingui();
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  const { copyLink, shareViaSystem } = useShare({ productId, title, imageUrl });
  const heading = _('8Apk-g' /* Share */);
  return (
    <BottomSheet
      accessibilityLabel={heading}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader onClose={onClose} title={heading} />
      <View className="gap-4 px-panel-inset pb-4">
        <View className="flex-row items-center gap-3">
          {imageUrl !== '' && (
            <Image
              accessible={false}
              containerClassName="aspect-card w-18 rounded-card-tight"
              imageDelivery="thumbnail"
              source={imageUrl}
            />
          )}
          <View className="flex-1 gap-1">
            <Typography numberOfLines={2} weight="semibold">
              {title}
            </Typography>
            {displayPrice !== '' && <PriceText amount={displayPrice} />}
          </View>
        </View>
        <View className="flex-row gap-3">
          <Button className="flex-1" onPress={() => closeThen(copyLink)} variant="primary">
            <Icon as={LinkSimpleIcon} />
            <ButtonLabel>{_('xLz7N-' /* Copy link */)}</ButtonLabel>
          </Button>
          <Button className="flex-1" onPress={() => closeThen(shareViaSystem)} variant="secondary">
            <Icon as={ShareIcon} />
            <ButtonLabel>{_('RzpL6g' /* More */)}</ButtonLabel>
          </Button>
        </View>
      </View>
    </BottomSheet>
  );
}
