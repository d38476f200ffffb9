import type { Address } from '../../src/features/address/schema';
import { Refusal } from '../core/refusal';

export type OrderStatus =
  | 'PENDING'
  | 'PAID'
  | 'PROCESSING'
  | 'SHIPPED'
  | 'RECEIVED'
  | 'CLOSED'
  | 'REFUNDED'
  | 'PARTIAL_REFUNDED';

/** A line keeps what it was bought as, whatever becomes of the product. */
export type OrderLine = {
  skuId: string;
  productId: string;
  productName: string;
  productImage: string;
  /** In fen, for one piece. */
  price: number;
  quantity: number;
  /** The key of the catalogue, by which orders are filtered. */
  category: string;
  skuSpecsJson: { color: string; size: string; material: string } | null;
};

export type Shipment = {
  number: string;
  carrier: string;
  shippedAt: number;
  receivedAt?: number;
  courier?: string;
  courierPhone?: string;
  /** What the carrier says, if not the usual. */
  tracks?: { minutesAgo: number; mainStatus: string; subStatus: string; desc: string }[];
};

export type OrderPayment = {
  id: string;
  method: string;
  amount: number;
  paidAt: number | null;
  transactionId: string | null;
};

/** Amounts are in fen, and times in milliseconds. */
export type StoredOrder = {
  id: string;
  orderNumber: string;
  buyerId: string;
  /** Whose shop sold it; with several, that of the first line. */
  creatorId: string | null;
  status: OrderStatus;
  createdAt: number;
  /** Whoever has not paid by then no longer can. */
  payUntil: number;
  paidAt: number | null;
  total: number;
  /** Before discounts, without shipping. */
  original: number;
  shipping: number;
  discounts: { type: string; label: string; amount: number }[];
  receiver: string;
  receiverPhone: string;
  detailAddress: string;
  items: OrderLine[];
  payments: OrderPayment[];
  shipment?: Shipment;
  /** What older orders have in another form: fields of the answer. */
  asStored?: Record<string, unknown>;
  /** Returns the coupon and the pieces of a sale that it took. Runs when it ends unpaid. */
  giveBack?: () => void;
};

/** What has no usual value. */
type NewOrder = Partial<StoredOrder> & Pick<StoredOrder, 'buyerId' | 'items' | 'total'>;

export const PAY_WINDOW_MS = 30 * 60_000;

/** All orders, as `parts.shared(createOrderStore)`. Checkout adds to them. */
export function createOrderStore() {
  const orders: StoredOrder[] = [];
  const listeners: ((order: StoredOrder) => void)[] = [];

  /** The only way from one status to the next: earnings, sales and notices follow from it. */
  function move(order: StoredOrder, status: OrderStatus): void {
    order.status = status;
    for (const listener of listeners) listener(order);
  }

  /** One with nothing to pay is paid at once. */
  function add(fields: NewOrder): StoredOrder {
    const { createdAt = Date.now(), total } = fields;
    const number = orders.length + 1;
    const day = new Date(createdAt).toISOString().slice(0, 10).replaceAll('-', '');
    const order: StoredOrder = {
      id: `order-${number}`,
      orderNumber: `${day}${String(4_071_300 + number * 37).padStart(10, '0')}`,
      creatorId: null,
      status: total === 0 ? 'PAID' : 'PENDING',
      createdAt,
      payUntil: createdAt + PAY_WINDOW_MS,
      paidAt: total === 0 ? createdAt : null,
      original: total,
      shipping: 0,
      discounts: [],
      receiver: '',
      receiverPhone: '',
      detailAddress: '',
      payments: [],
      ...fields,
    };
    orders.push(order);
    return order;
  }

  function close(order: StoredOrder): void {
    move(order, 'CLOSED');
    order.giveBack?.();
    order.giveBack = undefined;
  }

  return {
    all: (): readonly StoredOrder[] => orders,
    /** The newest first. */
    of: (buyerId: string): StoredOrder[] =>
      orders
        .filter((order) => order.buyerId === buyerId)
        .toReversed()
        .toSorted((a, b) => b.createdAt - a.createdAt),
    /** Nobody learns of other people's orders. */
    find(buyerId: string, id: string | undefined): StoredOrder {
      const order = orders.find((one) => one.id === id && one.buyerId === buyerId);
      if (!order) throw new Refusal('NOT_FOUND');
      return order;
    },
    add,
    move,
    onMove: (listener: (order: StoredOrder) => void) => listeners.push(listener),
    /** For an order that is cancelled, or whose time to pay is over. */
    close,
    /** Until somebody looks after them, orders stay open for a while longer. */
    closeOverdue(grace = 0): void {
      for (const order of orders) {
        if (order.status === 'PENDING' && order.payUntil + grace <= Date.now()) close(order);
      }
    },
  };
}

/** How an order keeps where it goes: as text, because the address may change or be deleted. */
export const sentTo = (address: Address) => ({
  receiver: address.receiverName,
  receiverPhone: address.receiverPhone,
  detailAddress: [
    address.province,
    address.city,
    address.district,
    address.street,
    address.detailAddress,
  ]
    .filter(Boolean)
    .join(''),
});
