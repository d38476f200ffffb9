import type { Address } from '../../src/features/address/schema';
import type { Toolkit } from '../core/feature';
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
  /** Whose shops sold it, in the order of the lines. */
  creatorIds: string[];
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
  /** The buyer has asked for the money back: from then on nobody makes or ships it. */
  awaitsRefund?: boolean;
  /** The after-sales request by which the buyer got the money back. */
  refundRequestId?: string;
  /** Its answer tells of discounts in the form that they had earlier. */
  isOld?: boolean;
  /** Returns the coupon and the pieces of a sale that it took. Runs when it ends unpaid. */
  giveBack?: () => void;
};

/** What has no usual value. */
type NewOrder = Partial<StoredOrder> & Pick<StoredOrder, 'buyerId' | 'items' | 'total'>;

export const PAY_WINDOW_MS = 30 * 60_000;
/** Nobody closes an order in the very moment in which its time is over. */
const GRACE_MS = 5 * 60_000;

const SOLD: OrderStatus[] = ['PAID', 'PROCESSING', 'SHIPPED', 'RECEIVED', 'PARTIAL_REFUNDED'];
/** Paid in time and not given back. Money that came too late also ends as "REFUNDED". */
export const isSold = ({ status }: StoredOrder): boolean => SOLD.includes(status);

/** `isNews` is false for an order that already was in this status when it was added. */
type Listener = (order: StoredOrder, isNews: boolean) => void;

/** All orders, as `toolkit.shared(createOrderStore)`. Checkout adds to them. */
export function createOrderStore({ at }: Pick<Toolkit, 'at'>) {
  const orders: StoredOrder[] = [];
  const listeners: Listener[] = [];

  /** The only way from one status to the next: earnings, sales and notices follow from it. */
  function move(order: StoredOrder, status: OrderStatus): void {
    order.status = status;
    for (const listener of listeners) listener(order, true);
  }

  /** One with nothing to pay is paid at once. */
  function add(fields: NewOrder): StoredOrder {
    const { createdAt = Date.now(), total } = fields;
    const number = orders.length + 1;
    const day = new Date(createdAt).toISOString().slice(0, 10).replaceAll('-', '');
    const order: StoredOrder = {
      id: `order-${number}`,
      orderNumber: `${day}${String(4_071_300 + number * 37).padStart(10, '0')}`,
      creatorIds: [],
      status: 'PENDING',
      createdAt,
      payUntil: createdAt + PAY_WINDOW_MS,
      paidAt: null,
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
    if (order.status !== 'PENDING') for (const listener of listeners) listener(order, false);
    else if (total === 0) {
      order.paidAt = createdAt;
      move(order, 'PAID');
    } else {
      at(order.payUntil + GRACE_MS, () => {
        if (order.status === 'PENDING') close(order);
      });
    }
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
    /** Whoever listens hears first of the orders that there are. */
    onMove(listener: Listener): void {
      listeners.push(listener);
      for (const order of orders) if (order.status !== 'PENDING') listener(order, false);
    },
    /** The buyer has the parcel. From here on its sellers have earned something. */
    receive(order: StoredOrder): void {
      if (order.shipment) order.shipment.receivedAt = Date.now();
      move(order, 'RECEIVED');
    },
    /** For an order that is cancelled, or whose time to pay is over. */
    close,
    /** For who needs at once what unpaid orders hold. */
    closeOverdue(): void {
      for (const order of orders) {
        if (order.status === 'PENDING' && order.payUntil <= Date.now()) close(order);
      }
    },
  };
}

/** How an order keeps where it goes: as text, because the address may change or be deleted. */
export const sentTo = (address: Omit<Address, 'id'>) => ({
  receiver: address.receiverName,
  receiverPhone: address.receiverPhone,
  detailAddress: [
    address.province,
    // Shanghai and its like are a province and a city at once.
    address.city !== address.province && address.city,
    address.district,
    address.street,
    address.detailAddress,
  ]
    .filter(Boolean)
    .join(''),
});
