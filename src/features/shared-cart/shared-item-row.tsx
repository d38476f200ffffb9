import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { ShoppingCartSimpleIcon } from 'phosphor-react-native/src/icons/ShoppingCartSimple';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { ProductRow } from '@/components/ui/product-row';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useReasonText } from '@/features/cart/reason-text';
import { useSkuWords } from '@/features/product/sku-words';

import { isShareItemValid, type ShareItem } from './queries';

type SharedItemRowProps = {
  item: ShareItem;
  isAdding: boolean;
  justAdded: boolean;
  onAdd: (item: ShareItem) => void;
  onPress: (productId: string) => void;
};

export function SharedItemRow({ item, isAdding, justAdded, onAdd, onPress }: SharedItemRowProps) {
  const { _ } = useLingui();
  const { product, sku, quantity, skuId } = item;
  const isValid = isShareItemValid(item);
  const words = useSkuWords(sku ? (product?.id ?? null) : null, sku);
  const reason = useReasonText(item.invalidReason);
  return (
    <ProductRow
      className={isValid ? 'py-3' : 'py-3 opacity-45'}
      count={
        isValid && (
          <Pressable
            // Not `disabled`: the second of two quick taps would then press the row below it.
            {...ariaState({ busy: isAdding })}
            accessibilityLabel={_('wXILvJ' /* Add to Cart */)}
            className="size-9 items-center justify-center rounded-full bg-primary active:opacity-pressed"
            hitSlop={6}
            onPress={() => onAdd(item)}
            role="button"
            testID={`landing-add-${skuId}`}
          >
            {isAdding ? (
              <Spinner colorToken="--color-primary-foreground" size="sm" />
            ) : (
              <Icon
                as={justAdded ? CheckIcon : ShoppingCartSimpleIcon}
                className="text-primary-foreground"
                size={18}
                weight="bold"
              />
            )}
          </Pressable>
        )
      }
      name={product?.title ?? _('qykrXD' /* This product no longer exists */)}
      onPress={isValid && product ? () => onPress(product.id) : undefined}
      options={
        <View className="shrink gap-1">
          <View className="flex-row items-center gap-2">
            {words !== '' && (
              <Typography
                className="shrink rounded-badge bg-muted-surface px-2 py-1 text-xs"
                numberOfLines={1}
              >
                {words}
              </Typography>
            )}
            <Typography color="muted" type="body-xs">
              ×{quantity}
            </Typography>
          </View>
          {!isValid && reason && (
            <Typography className="text-xs text-on-danger-soft">{reason}</Typography>
          )}
        </View>
      }
      picture={product?.coverImage ?? undefined}
      pictureSize="xl"
      price={sku && <PriceText amount={sku.price} smallDecimals />}
      testID="shared-item"
    />
  );
}
