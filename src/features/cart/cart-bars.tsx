/*
 * Draws the bars above and below the cart. They hold no cart state: counts, totals and flags come
 * in as props, and presses go back out through callbacks. The `editing` flag ties the two
 * together, since the upper bar toggles it and the lower one swaps checkout for sharing and
 * deleting. Both sets of buttons depend on the number of selected lines and shrink on narrow
 * windows.
 */
import { useLingui } from '@lingui/react';
import { useWindowDimensions, View } from 'react-native';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { TypographyScaleRoleContext } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { PillAction } from '@/components/ui/pill-action';
import { PriceText } from '@/components/ui/price-text';
import { ShareIcon } from '@/components/ui/share-icon';
import { Typography } from '@/components/ui/typography';

import type { CartSummary } from './schema';
import { SelectBox } from './select-box';

type CartHeaderProps = {
  onBack: () => void;
  /**
   * Left out while no cart has been read; it then counts as 0 and the badge stays hidden.
   */
  totalCount?: number;
  editing?: boolean;
  /**
   * When false, an empty view takes the place of the button, so that the title keeps some distance
   * from the right edge.
   */
  showManage?: boolean;
  onToggleEditing?: () => void;
};

export function CartHeader({
  onBack,
  totalCount = 0,
  editing = false,
  showManage = false,
  onToggleEditing,
}: CartHeaderProps) {
  const { _ } = useLingui();
  return (
    <AppBar className="justify-between gap-2">
      <BackAction hitSlop={8} onPress={onBack} />
      <View className="flex-1 flex-row items-center gap-1.5">
        <Typography className="text-lg" role="heading" weight="bold">
          {_('ODM69W' /* Cart */)}
        </Typography>
        {totalCount > 0 && (
          <View className="rounded-full bg-secondary px-2 py-0.5">
            <Typography className="text-xs tabular-nums" color="muted" weight="semibold">
              {totalCount}
            </Typography>
          </View>
        )}
      </View>
      {showManage ? (
        <PillAction className="px-4 py-1.5" onPress={onToggleEditing}>
          {editing ? _('YKFpnB' /* Done */) : _('MdvNsX' /* Manage */)}
        </PillAction>
      ) : (
        <View className="w-12" />
      )}
    </AppBar>
  );
}

type CartBottomBarProps = {
  summary: CartSummary;
  /** Sharing and deleting take the place of the total and the checkout. */
  editing: boolean;
  /**
   * Decided by the caller, because the summary passed here is not enough: lines that cannot be
   * bought must not count against it.
   */
  allSelected: boolean;
  onToggleAll: (selected: boolean) => void;
  onCheckout: () => void;
  onDeleteSelected: () => void;
  /**
   * These two flags only change how the manage buttons look; the requests themselves belong to the
   * caller.
   */
  isDeleting: boolean;
  onShareSelected: () => void;
  isSharing: boolean;
};

/**
 * The remaining props are collected in `actions` and passed on whole to `ManageActions`, while
 * `CheckoutAction` gets just its own callback. A new manage callback therefore needs to be added
 * to the props type and to `ManageActionsProps`, but not here.
 */
export function CartBottomBar({
  summary,
  editing,
  allSelected,
  onToggleAll,
  ...actions
}: CartBottomBarProps) {
  const { _ } = useLingui();
  return (
    // With the largest fonts, the total would otherwise push the button off the screen.
    <TypographyScaleRoleContext value="chrome">
      <BottomBar className="justify-between gap-2" leastInset={4}>
        <SelectBox
          checked={allSelected}
          className="min-h-12 shrink"
          hitSlop={0}
          onCheckedChange={onToggleAll}
        >
          <Typography className="shrink text-sm">{_('EXuX9l' /* Select All */)}</Typography>
        </SelectBox>
        {editing ? (
          <ManageActions count={summary.selectedCount} {...actions} />
        ) : (
          <CheckoutAction onCheckout={actions.onCheckout} summary={summary} />
        )}
      </BottomBar>
    </TypographyScaleRoleContext>
  );
}

/** Where the buttons would leave too little room for "Select all". */
const useIsNarrow = () => useWindowDimensions().width < 360;

function CheckoutAction({
  summary,
  onCheckout,
}: Pick<CartBottomBarProps, 'summary' | 'onCheckout'>) {
  const { _ } = useLingui();
  // `selectedCount` decides whether the button works and shows a number, but the number shown is
  // `selectedQuantity`. One selected line with a quantity of 4 has a count of 1 and reads "Check
  // out (4)".
  const { selectedCount, selectedQuantity, selectedAmount } = summary;
  // At a width of 359 the button takes the small size and tighter padding; at 360 it has its full
  // size.
  const isNarrow = useIsNarrow();
  return (
    <View className="flex-row items-center gap-2">
      <View className="items-end">
        <Typography className="text-xs" color="muted">
          {_('oRcnk6' /* Total */)}
        </Typography>
        <PriceText amount={selectedAmount} smallDecimals testID="cart-total" />
      </View>
      <Button
        className={isNarrow ? 'px-3' : 'px-4'}
        disabled={selectedCount === 0}
        onPress={onCheckout}
        size={isNarrow ? 'sm' : 'default'}
        variant="primary"
      >
        {selectedCount > 0
          ? _('wO0KN4' /* Check out ({0}) */, { 0: selectedQuantity })
          : _('u9qHyh' /* Check out */)}
      </Button>
    </View>
  );
}

type ManageActionsProps = Pick<
  CartBottomBarProps,
  'onDeleteSelected' | 'isDeleting' | 'onShareSelected' | 'isSharing'
> & { count: number };

/**
 * Both buttons follow the same `count`, so they are enabled or disabled together.
 */
function ManageActions({ count, ...props }: ManageActionsProps) {
  const { _ } = useLingui();
  // On a narrow window the share icon is dropped, which leaves its room to the two labels and
  // their counts.
  const isNarrow = useIsNarrow();
  const isEmpty = count === 0;
  // With three lines selected this gives "Share (3)" and "Delete (3)"; with none, the bare label,
  // so no "(0)" appears on a disabled button.
  const counted = (label: string) => (isEmpty ? label : `${label} (${count})`);
  // Deleting shows as pending only while something is still selected. Once the deleted lines have
  // left the summary, the count is 0 and the button looks disabled instead of busy, even if the
  // request has not yet settled.
  return (
    <View className="flex-row gap-2">
      <Button
        className={cn('px-3', !isEmpty && 'border-primary')}
        disabled={isEmpty}
        onPress={props.onShareSelected}
        pending={props.isSharing}
        size="sm"
        variant="outline"
      >
        {!isNarrow && (
          <Icon
            as={ShareIcon}
            className={isEmpty ? 'text-muted-foreground' : 'text-primary'}
            size={18}
          />
        )}
        <ButtonLabel className={isEmpty ? 'text-muted-foreground' : 'text-primary'}>
          {counted(_('HyJh51' /* Share */))}
        </ButtonLabel>
      </Button>
      <Button
        className="px-3"
        disabled={isEmpty}
        onPress={props.onDeleteSelected}
        pending={props.isDeleting && !isEmpty}
        size="sm"
        variant="destructive"
      >
        {counted(_('tGxdbR' /* Delete */))}
      </Button>
    </View>
  );
}
