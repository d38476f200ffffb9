import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable, View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { ProductRow } from '@/components/ui/product-row';
import { QtyStepper } from '@/components/ui/qty-stepper';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { AddressLines } from '@/features/address/address-lines';
import type { Address } from '@/features/address/schema';
import { useSkuWords } from '@/features/product/sku-words';

import type { CheckoutItem, CheckoutLineItem } from './schema';

export const CHECKOUT_CARD = 'rounded-card-compact border border-border bg-card p-panel-inset';

type AddressSectionProps = {
  address: Address | null;
  isLoading: boolean;
  /** The buyer has ordered already, so that the order goes out as soon as there is an address. */
  isOrdered: boolean;
  onPress: () => void;
};

export function AddressSection({ address, isLoading, isOrdered, onPress }: AddressSectionProps) {
  const { _ } = useLingui();
  if (isLoading) {
    return (
      <SkeletonPulseGroup className={`${CHECKOUT_CARD} gap-2.5`}>
        <Skeleton className="h-4 w-1/2" />
        <Skeleton className="h-5 w-4/5" />
        <Skeleton className="h-4 w-2/5" />
      </SkeletonPulseGroup>
    );
  }
  return (
    <Pressable
      className={`${CHECKOUT_CARD} flex-row items-center gap-3 active:opacity-pressed`}
      onPress={onPress}
      role="button"
      testID="checkout-address"
    >
      {address ? (
        <AddressLines address={address}>
          {address.isDefault && (
            <Badge variant="brand">
              <Badge.Label>{_('ozxBe2' /* Default */)}</Badge.Label>
            </Badge>
          )}
        </AddressLines>
      ) : (
        <AddressPrompt isOrdered={isOrdered} />
      )}
      <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />
    </Pressable>
  );
}

function AddressPrompt({ isOrdered }: Pick<AddressSectionProps, 'isOrdered'>) {
  const { _ } = useLingui();
  return (
    <View className="flex-1 gap-1">
      <Typography className="text-base text-primary" weight="semibold">
        {_('9BnM7D' /* Please add a shipping address */)}
      </Typography>
      <Typography className="text-sm text-muted-foreground">
        {_('o80za1' /* Then you can place your order */, { isOrdered: String(isOrdered) })}
      </Typography>
    </View>
  );
}

type CheckoutItemCardProps = {
  item: CheckoutItem;
  lineItem: CheckoutLineItem | undefined;
  onQuantityChange: (skuId: string, quantity: number) => void;
};

export function CheckoutItemCard({ item, lineItem, onQuantityChange }: CheckoutItemCardProps) {
  const { _ } = useLingui();
  const { skuId, productId, color, material } = item;
  const options = useSkuWords(productId, { color, material });
  const { flashQuantity = 0, regularQuantity = 0 } = lineItem ?? {};
  return (
    <ProductRow
      count={
        <QtyStepper
          min={1}
          onChange={(quantity) => onQuantityChange(skuId, quantity)}
          value={item.quantity}
        />
      }
      name={item.productName}
      options={options}
      picture={item.productImage || undefined}
      price={lineItem?.unitPrice ?? item.price}
      tag={item.size}
      testID="checkout-item"
    >
      {flashQuantity + regularQuantity > 0 && (
        <View className="mt-1 flex-row flex-wrap gap-1.5">
          {flashQuantity > 0 && (
            <Badge variant="brand">
              <Badge.Label>
                {_('nEYmXY' /* {flashQuantity} at the flash price */, { flashQuantity })}
              </Badge.Label>
            </Badge>
          )}
          {regularQuantity > 0 && (
            <Badge variant="secondary">
              <Badge.Label>
                {_('aoZYEl' /* {regularQuantity} at the regular price */, { regularQuantity })}
              </Badge.Label>
            </Badge>
          )}
        </View>
      )}
    </ProductRow>
  );
}

type CheckoutBottomBarProps = {
  /** Null until the server has named a price. */
  total: number | null;
  onSubmit: () => void;
  disabled: boolean;
  loading: boolean;
};

export function CheckoutBottomBar({ total, onSubmit, disabled, loading }: CheckoutBottomBarProps) {
  const { _ } = useLingui();
  return (
    <BottomBar className="justify-between">
      <View className="shrink">
        <Typography className="text-xs" color="muted">
          {_('WHJ6CM' /* To pay */)}
        </Typography>
        {total === null ? (
          <Skeleton className="my-1 h-6 w-24" />
        ) : (
          <PriceText
            amount={total}
            // Beside the button, the narrowest phones have no room for more large digits.
            size={total < 10_000 ? 'lg' : 'md'}
            smallDecimals
            testID="checkout-total"
          />
        )}
      </View>
      <Button
        className={cn('min-w-32 bg-primary!', (disabled || loading) && 'opacity-50!')}
        disabled={disabled || loading}
        onPress={onSubmit}
        pending={loading}
        testID="checkout-submit"
        variant="primary"
      >
        {total === 0 ? _('CyjVge' /* Confirm order */) : _('vyUlUd' /* Place order */)}
      </Button>
    </BottomBar>
  );
}
