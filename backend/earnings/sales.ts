import type { Toolkit } from '../core/feature';
import { bilingual, inEnglish, inTraditional } from '../core/wording';
import { createInbox } from '../notifications/inbox';
import { createOrderStore, isSold, type StoredOrder } from '../orders/store';
import { createShop } from '../product/shop';
import { moneyText } from './money-text';
import { createWallets } from './wallets';

/** Quick, so that whoever tries the app out sees the money come. */
const SETTLES_AFTER = 3 * 60_000;

/** What one product of an order brings its creator. Amounts are in fen, and times in milliseconds. */
type Sale = {
  creatorId: string;
  productId: string;
  productName: string;
  gross: number;
  wholesale: number;
};
const amountOf = ({ gross, wholesale }: Sale) => gross - wholesale;

export type Earning = Sale & {
  id: string;
  orderId: string;
  orderNumber: string;
  status: 'PENDING_SETTLEMENT' | 'SETTLED' | 'REVERSED' | 'FROZEN';
  amount: number;
  receivedAt: number;
  settlesAt: number;
  settledAt: number | null;
};

/**
 * Turns orders into money, as `toolkit.shared(createEarnings)`: when the buyer has received one, each
 * of its products makes an earning, time settles it, and a refund takes it back.
 */
export function createEarnings({ shared, at }: Toolkit) {
  const orders = shared(createOrderStore);
  const shop = shared(createShop);
  const wallets = shared(createWallets);
  const inbox = shared(createInbox);
  const earnings: Earning[] = [];
  /** By order, as it was when it was paid: prices change, and products are deleted. */
  const sales = new Map<StoredOrder, Sale[]>();

  /** Creators get what they asked for: discounts, flash sales too, are a gift of Parvelo. */
  function salesOf({ items, buyerId }: StoredOrder): Sale[] {
    const found = new Map<string, Sale>();
    for (const { productId, productName, price, quantity } of items) {
      const product = shop.all().find(({ id }) => id === productId);
      // Nobody earns anything by buying from themselves.
      if (!product || product.ownerId === buyerId) continue;
      const { ownerId: creatorId, wholesale } = product;
      const unsold = { creatorId, productId, productName, gross: 0, wholesale: 0 };
      const sale = found.get(productId) ?? unsold;
      const asked = price * quantity;
      sale.gross += asked;
      sale.wholesale += Math.min(asked, wholesale.price * quantity);
      found.set(productId, sale);
    }
    return [...found.values()];
  }

  /** The money comes with the parcel, so until then the product is what shows the sale. */
  function tellOf(sale: Sale): void {
    const { creatorId, productId, productName } = sale;
    const amount = moneyText(amountOf(sale));
    const body = bilingual(
      `${productName} · 买家收货后，你有 ¥${amount} 收益`,
      `${inEnglish(productName)} · You earn ¥${amount} when it arrives`,
      `${inTraditional(productName)} · 買家收貨後，你有 ¥${amount} 收益`,
    );
    inbox.tell(creatorId, 'product.sold', { body, link: `/product/${productId}` });
  }
  function earn(order: StoredOrder): void {
    for (const sale of sales.get(order) ?? []) {
      const earning: Earning = {
        ...sale,
        id: `earning-${earnings.length + 1}`,
        orderId: order.id,
        orderNumber: order.orderNumber,
        status: 'PENDING_SETTLEMENT',
        amount: amountOf(sale),
        receivedAt: Date.now(),
        settlesAt: Date.now() + SETTLES_AFTER,
        settledAt: null,
      };
      earnings.push(earning);
      wallets.book(earning.creatorId, 'INCOME', earning.amount);
      at(earning.settlesAt, () => settle(earning));
    }
  }
  function settle(earning: Earning): void {
    if (earning.status !== 'PENDING_SETTLEMENT') return;
    Object.assign(earning, { status: 'SETTLED', settledAt: Date.now() });
    const { creatorId, amount, productName } = earning;
    wallets.book(creatorId, 'SETTLEMENT', amount);
    inbox.tell(creatorId, 'earning.settled', { body: productName, link: '/earnings' });
  }
  function takeBack(order: StoredOrder): void {
    for (const earning of earnings) {
      if (earning.orderId !== order.id || earning.status === 'REVERSED') continue;
      const event = earning.status === 'SETTLED' ? 'REVERSAL' : 'EARLY_REVERSAL';
      earning.status = 'REVERSED';
      wallets.book(earning.creatorId, event, earning.amount);
    }
  }

  orders.onMove((order, isNews) => {
    if (isSold(order) && !sales.has(order)) {
      sales.set(order, salesOf(order));
      if (isNews) sales.get(order)!.forEach(tellOf);
    }
    if (order.status === 'REFUNDED') takeBack(order);
    if (order.status === 'RECEIVED') {
      at(order.shipment?.receivedAt ?? Date.now(), () => {
        const isNew = earnings.every(({ orderId }) => orderId !== order.id);
        if (order.status === 'RECEIVED' && isNew) earn(order);
      });
    }
  });

  return {
    /** The newest first. */
    of: (creatorId: string): Earning[] =>
      earnings
        .filter((earning) => earning.creatorId === creatorId)
        .sort((one, other) => other.receivedAt - one.receivedAt),
  };
}
