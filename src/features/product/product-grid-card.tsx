import { useLingui } from '@lingui/react';
import { ArrowRightIcon } from 'phosphor-react-native/src/icons/ArrowRight';
import { TShirtIcon } from 'phosphor-react-native/src/icons/TShirt';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState, ariaValue } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { Skeleton } from '@/components/ui/skeleton';
import { ASPECT_RATIOS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { WatchedImage } from '@/components/ui/watched-image';

type ProductGridCardProps = {
  id: string;
  imageUrl?: string;
  title: string;
  /** An amount without its currency, or why there is none. */
  priceLabel: string;
  originalPriceLabel?: string | null;
  soldLabel?: string;
  /** A state, shown on the picture. */
  badgeLabel?: string | null;
  /** What a press does, in place of how many were sold. */
  actionLabel?: ReactNode;
  disabled?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
};

/** A product in a grid; it fills its cell. */
export function ProductGridCard({
  id,
  imageUrl,
  title,
  priceLabel,
  originalPriceLabel,
  soldLabel,
  badgeLabel,
  actionLabel,
  disabled = false,
  onPress,
  onLongPress,
}: ProductGridCardProps) {
  const { _ } = useLingui();
  const testID = `product-grid-card-${id}`;
  const isAmount = /^\d/.test(priceLabel);
  const sold = soldLabel && _('jFPRhO' /* {soldLabel} sold */, { soldLabel });
  const details = [badgeLabel, isAmount ? `¥${priceLabel}` : priceLabel, !actionLabel && sold];
  return (
    <Pressable
      {...ariaState({ disabled })}
      {...ariaValue(details.filter(Boolean).join(', '))}
      accessibilityLabel={title}
      className={cn('active:opacity-pressed', disabled && 'opacity-disabled')}
      disabled={disabled}
      onLongPress={onLongPress}
      onPress={onPress}
      role="button"
      testID={testID}
    >
      <View className="aspect-card overflow-hidden bg-muted-surface" testID={`${testID}-media`}>
        {imageUrl ? (
          <WatchedImage fallback={<Placeholder />} id={id} url={imageUrl} />
        ) : (
          <Placeholder />
        )}
        {badgeLabel ? (
          <View
            className="absolute top-2.5 left-2.5 min-h-5 min-w-10 items-center justify-center rounded-full bg-primary px-2"
            testID={`${testID}-badge`}
          >
            <Typography className="text-xs text-primary-foreground" weight="semibold">
              {badgeLabel}
            </Typography>
          </View>
        ) : null}
      </View>
      <View className="min-h-17 justify-between gap-1 p-2.5" testID={`${testID}-content`}>
        <Typography className="text-sm" numberOfLines={1} weight="medium">
          {title}
        </Typography>
        <View className="min-h-7 flex-row items-end gap-1.5" testID={`${testID}-price-row`}>
          {isAmount ? (
            <PriceText amount={priceLabel} weight="semibold" />
          ) : (
            <Typography className="pb-1 text-xs" color="muted">
              {priceLabel}
            </Typography>
          )}
          {originalPriceLabel ? (
            <Typography
              className="shrink text-xs line-through"
              color="muted"
              numberOfLines={1}
            >{`¥${originalPriceLabel}`}</Typography>
          ) : null}
          <View className="ml-auto shrink">
            {actionLabel ? (
              <View className="flex-row items-center gap-0.5 pb-1">
                <Typography className="text-xs text-content-brand" weight="semibold">
                  {actionLabel}
                </Typography>
                <Icon as={ArrowRightIcon} className="text-content-brand" size={12} />
              </View>
            ) : sold ? (
              <Typography className="pb-1 text-xs" color="muted" numberOfLines={1}>
                {sold}
              </Typography>
            ) : null}
          </View>
        </View>
      </View>
    </Pressable>
  );
}

const Placeholder = () => (
  <View className="flex-1 items-center justify-center">
    <Icon as={TShirtIcon} className="text-tertiary-foreground" size={48} weight="light" />
  </View>
);

/** `aspectRatio` is the width over the height of the picture that will take its place. */
export const ProductGridCardSkeleton = ({
  aspectRatio = ASPECT_RATIOS.card,
}: {
  aspectRatio?: number;
}) => (
  <View testID="product-grid-card-skeleton">
    <Skeleton className="w-full rounded-none" style={{ aspectRatio }} />
    <View className="min-h-17 justify-between gap-2 p-2.5">
      <Skeleton className="h-4 w-4/5" />
      <View className="flex-row justify-between">
        <Skeleton className="h-5 w-16" />
        <Skeleton className="h-5 w-10" />
      </View>
    </View>
  </View>
);
