/*
 * Draws a pressable card with the receiver and the address, with an invitation if there is no
 * address, or with placeholders while it loads. The three states share one outer Pressable, so the
 * press handler and the layout callback stay in place when the content changes.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { MapPinLineIcon } from 'phosphor-react-native/src/icons/MapPinLine';
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';

import { MOCKUP_COLORS, SHIPPING_ADDRESS_BASE_HEIGHT } from '../constants';
import { reportHeight } from './report-height';

type ShippingAddressCardProps = {
  receiverName: string;
  addressText: string;
  /**
   * Chooses the texts: when it is false, receiverName and addressText are not shown at all.
   */
  hasAddress: boolean;
  /**
   * Goes before hasAddress: while it is true, the placeholders show whatever the other props say.
   */
  isLoading: boolean;
  /**
   * Can fire while the address is still loading too, as the card is not disabled then.
   */
  onPress: () => void;
  onContentHeightChange?: (height: number) => void;
};

/** Where the order goes to, and the way to another address. */
export function ShippingAddressCard({
  receiverName,
  addressText,
  hasAddress,
  isLoading,
  onPress,
  onContentHeightChange,
}: ShippingAddressCardProps) {
  // Looks texts up by message id; the English beside each id is only a comment, so changing it
  // does not change the screen.
  const { _ } = useLingui();
  return (
    <Pressable
      className="w-full flex-row items-center gap-1.25 py-1.5 pr-1.75 pl-1.5 active:opacity-65"
      onLayout={reportHeight(onContentHeightChange)}
      onPress={onPress}
      role="button"
      style={styles.card}
      testID="mockup-shipping-address-card"
    >
      <View className="border" pointerEvents="none" style={styles.outline} />
      <Icon as={MapPinLineIcon} color={MOCKUP_COLORS.textPrimary} size={24} />
      {isLoading ? (
        <SkeletonPulseGroup className="flex-1 gap-1.5">
          <Skeleton className="h-3.5 w-3/5" />
          <Skeleton className="h-3 w-2/5" />
        </SkeletonPulseGroup>
      ) : (
        <View className="flex-1 justify-center gap-0.5">
          <View className="flex-row gap-2.5">
            <Typography
              numberOfLines={1}
              // Nothing else stands beside the invitation.
              style={hasAddress && styles.name}
              type="body-sm"
              weight="medium"
            >
              {hasAddress ? receiverName : _('aONF9L' /* Add a shipping address */)}
            </Typography>
            {hasAddress && (
              <Typography className="flex-1" numberOfLines={1} type="body-sm">
                {addressText}
              </Typography>
            )}
          </View>
          <Typography numberOfLines={1} style={styles.hint} type="body-xs">
            {hasAddress
              ? _('IORho7' /* Tap to choose another address */)
              : _('Y51NV6' /* Then you can place your order */)}
          </Typography>
        </View>
      )}
      <Icon as={CaretRightIcon} color={MOCKUP_COLORS.textTertiary} size={10} />
    </Pressable>
  );
}

/**
 * The card has a least height and no fixed one, so larger text can make it taller. The outline is
 * positioned absolutely and takes no room in the row. Limiting the name to 42% leaves the rest of
 * the line to the address, which is cut off after one line.
 */
const styles = StyleSheet.create({
  card: { minHeight: SHIPPING_ADDRESS_BASE_HEIGHT },
  // Stands a little higher than what it surrounds.
  outline: {
    position: 'absolute',
    top: -3,
    bottom: 3,
    left: 0,
    right: 0,
    borderRadius: 10,
    borderColor: MOCKUP_COLORS.border,
  },
  name: { maxWidth: '42%' },
  hint: { color: MOCKUP_COLORS.textSecondary },
});
