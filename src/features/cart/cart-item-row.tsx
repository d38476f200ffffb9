/*
 * Draws one cart line as a product row with a select box, the chosen options, the price and a
 * quantity. Whether the line can still be bought decides nearly everything: a buyable line opens
 * the product, the option picker and the quantity stepper, while another is faded, cannot be
 * pressed and gives its reason. The row keeps no state. It reports presses through
 * `CartItemActions`, and the parent answers with new props.
 */
import { useLingui } from '@lingui/react';
import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { ProductRow } from '@/components/ui/product-row';
import { QtyStepper } from '@/components/ui/qty-stepper';
import { Typography } from '@/components/ui/typography';
import { useSkuWords } from '@/features/product/sku-words';

import { type CartItem, isBuyable } from './schema';
import { useReasonText } from './reason-text';
import { SelectBox } from './select-box';

export type CartItemActions = {
  onToggleSelect: (itemId: string, selected: boolean) => void;
  /**
   * `quantity` is the number wanted, counted from the one this row shows. The item goes along, so
   * that the receiver can work out the difference if the row was behind.
   */
  onQuantityChange: (item: CartItem, quantity: number) => void;
  onPress: (item: CartItem) => void;
  onSpecPress: (item: CartItem) => void;
  /**
   * Asks for the stepper to open on this line; the parent does so by passing the id back as
   * `qtyEditingId`.
   */
  onQuantityPress: (itemId: string) => void;
};

type CartItemRowProps = CartItemActions & {
  item: CartItem;
  /** The one line whose quantity is being changed. */
  qtyEditingId: string | null;
};

/**
 * The rest props hold the whole set of actions, and `Quantity` receives them all though its type
 * names just the two it uses.
 */
export function CartItemRow({ item, qtyEditingId, ...actions }: CartItemRowProps) {
  const { id, product, sku, selected } = item;
  const canBuy = isBuyable(item);
  // A deleted product has nothing to look up, so `useSkuWords` gets null in place of its id. The
  // hook itself must still be called, as hooks may not be skipped between renders.
  const isGone = item.invalidReason === 'product_deleted';
  const words = useSkuWords(isGone ? null : product.id, sku);
  return (
    <ProductRow
      className={canBuy ? 'items-center py-3' : 'items-center py-3 opacity-45'}
      count={canBuy && <Quantity isEditing={qtyEditingId === id} item={item} {...actions} />}
      leading={
        <SelectBox
          checked={selected}
          disabled={!canBuy}
          label={product.title}
          onCheckedChange={(checked) => actions.onToggleSelect(id, checked)}
        />
      }
      name={product.title}
      onPress={canBuy ? () => actions.onPress(item) : undefined}
      options={
        canBuy ? (
          <SpecChip onPress={() => actions.onSpecPress(item)} text={words} />
        ) : (
          <InvalidSpec reason={item.invalidReason} text={words} />
        )
      }
      picture={product.coverImage ?? undefined}
      pictureSize="lg"
      price={<PriceText amount={sku.price} smallDecimals />}
      testID="cart-item"
    />
  );
}

/**
 * The text is cut to one line, and the extra press area reaches up and down only, so it does not
 * spread towards the select box or the price beside it.
 */
const SpecChip = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable
    className="max-w-full min-w-20 flex-row items-center justify-between gap-1 rounded-badge bg-muted-surface px-2 py-1 active:opacity-pressed"
    hitSlop={{ top: 8, bottom: 8 }}
    onPress={onPress}
    role="button"
    testID="cart-item-spec"
  >
    <Typography className="shrink text-xs text-foreground" numberOfLines={1}>
      {text}
    </Typography>
    <Icon as={CaretDownIcon} className="text-icon-secondary" size={12} />
  </Pressable>
);

/**
 * Without a text for the reason, just the options are shown. They may take two lines here, where
 * the chip of a buyable line has one.
 */
function InvalidSpec({ text, reason }: { text: string; reason: CartItem['invalidReason'] }) {
  const reasonText = useReasonText(reason);
  return (
    <View className="shrink gap-1">
      <Typography className="text-xs" color="muted" numberOfLines={2}>
        {text}
      </Typography>
      {reasonText && <Typography className="text-xs text-on-danger-soft">{reasonText}</Typography>}
    </View>
  );
}

type QuantityProps = Pick<CartItemActions, 'onQuantityChange' | 'onQuantityPress'> & {
  item: CartItem;
  isEditing: boolean;
};

function Quantity({ item, isEditing, onQuantityChange, onQuantityPress }: QuantityProps) {
  const { _ } = useLingui();
  const { id, quantity } = item;
  // Closed, the quantity is a small pill such as "×2". Pressing it changes nothing in the cart; it
  // only asks the parent to put the stepper here.
  if (!isEditing) {
    return (
      <Pressable
        accessibilityLabel={`${_('PpyvmS' /* Change quantity */)}, ${quantity}`}
        className="min-w-11 items-center rounded-full border border-border px-3 py-1 active:bg-surface-pressed"
        hitSlop={10}
        onPress={() => onQuantityPress(id)}
        role="button"
        testID="cart-item-quantity"
      >
        <Typography className="text-sm tabular-nums">×{quantity}</Typography>
      </Pressable>
    );
  }
  return (
    // Catches the presses of disabled buttons, which would otherwise open the product.
    <Pressable accessible={false} onPress={() => {}} tabIndex={-1}>
      <QtyStepper min={1} onChange={(next) => onQuantityChange(item, next)} value={quantity} />
    </Pressable>
  );
}
