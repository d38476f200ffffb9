/*
 * Turns the cart's lines into one flat list of rows and draws them. `toRows` puts the buyable
 * lines first, grouped by creator, then a heading and the lines that can no longer be bought,
 * grouped the same way. `draw` picks a component by the kind of row, and adjoining rows get
 * borders and corners that make them look like one card. Presses go to the `actions` of the
 * parent.
 */
import { useLingui } from '@lingui/react';
import { memo } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { PillAction } from '@/components/ui/pill-action';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SlidingList } from '@/components/ui/sliding-list';
import { Typography } from '@/components/ui/typography';
import { CreatorLine } from '@/features/people/creator-line';

import { type CartItemActions, CartItemRow } from './cart-item-row';
import { type CartGroup, type CartItem, groupByCreator, isBuyable } from './schema';
import { SelectBox } from './select-box';
import { SwipeToDelete } from './swipe-to-delete';

type CartListProps = {
  items: CartItem[];
  /** Rows do not slide while many are chosen at once. */
  editing: boolean;
  qtyEditingId: string | null;
  /**
   * Passed to the memoized rows as one object, so the parent must keep it the same between
   * renders, or all lines in sight render again.
   */
  actions: CartItemActions & {
    onDelete: (itemId: string) => void;
    onSelectCreator: (creatorId: string, selected: boolean) => void;
  };
  onClearInvalid: () => void;
  onRefresh: () => unknown;
  /**
   * Lets the parent close the open quantity stepper when the list moves.
   */
  onScroll: () => void;
};

/** The lines by creator, and below them those that can no longer be bought. */
export function CartList({
  items,
  editing,
  qtyEditingId,
  actions,
  onClearInvalid,
  onRefresh,
  onScroll,
}: CartListProps) {
  // Rows of a creator, of a line and the heading share one list, so the kind is what tells them
  // apart. Without a default case, a new kind needs a case of its own here.
  const draw = (row: CartRow) => {
    switch (row.kind) {
      // Lines are parted by `isBuyable` before they are grouped, so a card holds one sort or the
      // other. The select box therefore shows on the upper cards and is missing on those under the
      // heading.
      case 'creator':
        return (
          <CreatorRow
            canSelect={row.items.every(isBuyable)}
            creator={row.creator}
            onSelect={actions.onSelectCreator}
            selected={row.items.every(({ selected }) => selected)}
          />
        );
      case 'invalid':
        return <InvalidHeading count={row.count} onClear={onClearInvalid} />;
      // Passes the id to the line being edited and null to the others. Opening the stepper on
      // another line thus changes this prop for two rows, and `memo` can skip the rest.
      case 'line':
        return (
          <LineRow
            actions={actions}
            canSwipe={!editing && isBuyable(row.item)}
            isLast={row.isLast}
            item={row.item}
            qtyEditingId={row.item.id === qtyEditingId ? qtyEditingId : null}
          />
        );
    }
  };
  return (
    <SlidingList
      className="flex-1"
      contentContainerClassName="px-page-gutter pb-4"
      data={toRows(items)}
      keyExtractor={({ key }) => key}
      onScroll={onScroll}
      refreshControl={<AsyncRefreshControl onRefresh={onRefresh} />}
      renderItem={({ item }) => draw(item)}
    />
  );
}

/**
 * Each creator's card is cut into rows, so that the list renders only those of a long card that are
 * in sight.
 */
type CartRow = { key: string } & (
  | ({ kind: 'creator' } & CartGroup)
  | { kind: 'line'; item: CartItem; isLast: boolean }
  | { kind: 'invalid'; count: number }
);

function toRows(items: CartItem[]): CartRow[] {
  // Takes the exact opposite of the filter used for the upper cards, so no line is lost or drawn
  // twice.
  const invalid = items.filter((item) => !isBuyable(item));
  // A creator can have lines of both sorts and then gets two cards. The suffix keeps their keys
  // apart: `creator-7` above and `creator-7-invalid` below.
  const cardsOf = (lines: CartItem[], suffix = '') =>
    groupByCreator(lines).flatMap((group): CartRow[] => [
      { kind: 'creator', key: `creator-${group.creator.id}${suffix}`, ...group },
      ...group.items.map((item, index): CartRow => {
        // Marks where the card ends: of three lines, index 2 gets the rounded bottom. When that
        // line is deleted, the one before it becomes the last and renders again.
        const isLast = index === group.items.length - 1;
        return { kind: 'line', key: item.id, item, isLast };
      }),
    ]);
  // The heading appears only if there is something to put below it; an empty cart gives no rows at
  // all.
  return [
    ...cardsOf(items.filter(isBuyable)),
    ...(invalid.length > 0
      ? [{ kind: 'invalid', key: 'invalid', count: invalid.length } as const]
      : []),
    ...cardsOf(invalid, '-invalid'),
  ];
}

type CreatorRowProps = {
  creator: CartGroup['creator'];
  canSelect: boolean;
  selected: boolean;
  onSelect: (creatorId: string, selected: boolean) => void;
};

// Both rows use `memo`: the list renders all of them after each edit, though most have not changed.
const CreatorRow = memo(function CreatorRow({
  creator,
  canSelect,
  selected,
  onSelect,
}: CreatorRowProps) {
  // This row is the top of the card. It has no bottom border, because the first line below draws a
  // separator as its own top border.
  return (
    <View className="mt-row-gap min-h-14 flex-row items-center gap-3 rounded-t-card-compact border border-b-0 border-border bg-card px-3">
      {canSelect && (
        <SelectBox
          checked={selected}
          label={creator.name}
          onCheckedChange={(checked) => onSelect(creator.id, checked)}
        />
      )}
      <CreatorLine avatarClassName="size-8" image={creator.image} name={creator.name} />
    </View>
  );
});

type LineRowProps = Pick<CartListProps, 'actions' | 'qtyEditingId'> & {
  item: CartItem;
  isLast: boolean;
  /**
   * False while editing and for lines that cannot be bought; those leave through the clear button
   * of the heading.
   */
  canSwipe: boolean;
};

const LineRow = memo(function LineRow({
  item,
  isLast,
  canSwipe,
  qtyEditingId,
  actions,
}: LineRowProps) {
  // Clips what it holds, so that a row sliding sideways stays inside the card's borders and its
  // rounded corners.
  return (
    <View
      className={cn(
        'overflow-hidden border-x border-border bg-card',
        isLast && 'rounded-b-card-compact border-b',
      )}
    >
      <SwipeToDelete enabled={canSwipe} onDelete={() => actions.onDelete(item.id)}>
        <View className="mx-3 border-t border-border">
          <CartItemRow item={item} qtyEditingId={qtyEditingId} {...actions} />
        </View>
      </SwipeToDelete>
    </View>
  );
});

/**
 * `count` is the number of lines, not of creators or pieces. Clearing has no question before it
 * here; the press goes straight to the parent.
 */
function InvalidHeading({ count, onClear }: { count: number; onClear: () => void }) {
  const { _ } = useLingui();
  return (
    <View className="mt-6 flex-row items-center justify-between">
      <Typography className="text-sm" color="muted" weight="semibold">
        {_('FxlVkd' /* No longer available ({count}) */, { count })}
      </Typography>
      <PillAction className="px-4 py-1.5" onPress={onClear}>
        {_('hlX9B4' /* Clear */)}
      </PillAction>
    </View>
  );
}
