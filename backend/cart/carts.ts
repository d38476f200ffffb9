import type { Cart, CartItem } from '../../src/features/cart/schema';
import type { Toolkit } from '../core/feature';
import { toFen, toYuan } from '../core/money';
import { Refusal } from '../core/refusal';
import { DELISTED, isForSale, priceLines } from '../product/discounts';
import { isOffered, createShop, type ShopProduct, type ShopSku } from '../product/shop';
import { FIRST_CARTS, type NewLine, type Remembered } from './first-carts';

export type CartLine = {
  id: string;
  skuId: string;
  quantity: number;
  selected: boolean;
  remembered: Remembered;
};

type Goods = { product: ShopProduct; sku: ShopSku };
const canBeBought = ({ product, sku }: Goods) => isOffered(product, sku) && isForSale(product);

/** The picture that stands for a product, in the colour that was chosen if there is one. */
export function pictureOf({
  product: { images },
  sku,
}: {
  product: Pick<ShopProduct, 'images'>;
  sku: Pick<ShopSku, 'colour'>;
}): string | null {
  const inColour = images.find(({ colour }) => colour?.toUpperCase() === sku.colour.toUpperCase());
  return (inColour ?? images.find(({ isMain }) => isMain) ?? images[0])?.url ?? null;
}

/** The carts of all people, as `toolkit.shared(createCarts)`. */
export function createCarts(toolkit: Toolkit) {
  const { people } = toolkit;
  const shop = toolkit.shared(createShop);
  const carts = new Map<string, CartLine[]>();
  let lastId = 0;

  function findGoods(skuId: string): Goods | null {
    try {
      return shop.findSku(skuId);
    } catch {
      return null;
    }
  }

  const factsOf = (product: ShopProduct, colour: string): Remembered['product'] => ({
    id: product.id,
    title: product.title,
    coverImage: pictureOf({ product, sku: { colour } }),
    creator: people.card(product.ownerId),
  });
  const remember = ({ product, sku }: Goods): Remembered => ({
    product: factsOf(product, sku.colour),
    sku: {
      price: toYuan(sku.price),
      isAvailable: true,
      color: sku.colour,
      size: sku.size,
      material: sku.material,
    },
  });

  function newLine({ skuId, quantity = 1, selected = true, remembered }: NewLine): CartLine {
    const id = `line-${(lastId += 1)}`;
    return {
      id,
      skuId,
      quantity,
      selected,
      remembered: remembered ?? remember(shop.findSku(skuId)),
    };
  }

  /** People have their first cart from when they first look, because the shop opens later. */
  function linesOf(personId: string): CartLine[] {
    const known = carts.get(personId);
    if (known) return known;
    const first = FIRST_CARTS[people.byId(personId)?.username ?? '']?.(shop) ?? [];
    return replace(personId, first.map(newLine));
  }
  function replace(personId: string, lines: CartLine[]): CartLine[] {
    carts.set(personId, lines);
    return lines;
  }

  function reasonOf({ skuId, remembered }: CartLine): string | null {
    const goods = findGoods(skuId);
    if (goods && canBeBought(goods)) return null;
    const product = shop.all().find(({ id }) => id === remembered.product.id);
    if (!product) return 'product_deleted';
    if (!isForSale(product)) return 'product_offline';
    return goods ? 'sku_offline' : 'sku_deleted';
  }

  /** What all its pieces cost beside those that are bought as well: some discounts count them together. */
  function costOf(line: CartLine, viewerId: string | null, bought: CartLine[]): number {
    const lines = bought.includes(line) ? bought : [...bought, line];
    return priceLines(shop, viewerId, lines).lines[lines.indexOf(line)]!.cost;
  }

  /** Its price is that of one piece for the viewer, who is null as a guest. */
  function itemOf(line: CartLine, viewerId: string | null, bought: CartLine[] = []): CartItem {
    const goods = findGoods(line.skuId);
    const product = shop.all().find(({ id }) => id === line.remembered.product.id);
    if (goods) line.remembered = remember(goods);
    // The product still shows what it is, though this colour or size has gone.
    else if (product) line.remembered.product = factsOf(product, line.remembered.sku.color);
    const { id, skuId, quantity, selected, remembered } = line;
    const invalidReason = reasonOf(line);
    const sku = {
      ...remembered.sku,
      ...(goods && { price: toYuan(costOf(line, viewerId, bought) / quantity) }),
      isAvailable: invalidReason === null,
    };
    return { id, skuId, quantity, selected, invalidReason, product: remembered.product, sku };
  }

  const carted = {
    linesOf,
    newLine,
    itemOf,
    canBuy: (line: CartLine): boolean => reasonOf(line) === null,

    answer(personId: string): Cart {
      const lines = linesOf(personId);
      const bought = lines.filter((line) => line.selected && carted.canBuy(line));
      const items = lines.map((line) => itemOf(line, personId, bought));
      const valid = items.filter(({ sku }) => sku.isAvailable);
      const chosen = valid.filter(({ selected }) => selected);
      const sum = (of: (item: CartItem) => number) =>
        chosen.reduce((total, item) => total + of(item), 0);
      return {
        items,
        summary: {
          totalCount: items.length,
          validCount: valid.length,
          selectedCount: chosen.length,
          selectedQuantity: sum(({ quantity }) => quantity),
          // The price of one piece can have parts of a fen.
          selectedAmount: toYuan(toFen(sum(({ sku, quantity }) => sku.price * quantity))),
        },
      };
    },

    /** Refuses what cannot be bought. */
    check(skuId: string): void {
      if (canBeBought(shop.findSku(skuId))) return;
      throw new Refusal('PRODUCT_DELISTED', { status: 400, message: DELISTED });
    },

    add(personId: string, skuId: string, quantity: number): void {
      carted.check(skuId);
      const lines = linesOf(personId);
      const known = lines.find((line) => line.skuId === skuId);
      if (known) known.quantity += quantity;
      else lines.push(newLine({ skuId, quantity }));
    },

    remove(personId: string, isGone: (line: CartLine) => boolean): void {
      replace(
        personId,
        linesOf(personId).filter((line) => !isGone(line)),
      );
    },

    fill: (personId: string, lines: NewLine[]) => replace(personId, lines.map(newLine)),
  };
  return carted;
}
