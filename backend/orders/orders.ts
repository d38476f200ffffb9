import { z } from 'zod';

import { type Call, ok, readBody, readQuery, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import { toYuan } from '../core/money';
import { pageByOffset } from '../core/paging';
import { Refusal } from '../core/refusal';
import { bilingual, inEnglish, inTraditional } from '../core/wording';
import { addFirstOrders, createSamples, type SampleOrder } from './first-orders';
import { tellOfOrders } from './notices';
import { createPayments, paymentMethod } from './payments';
import { startProduction } from './production';
import { countSales } from './sales-count';
import { logisticsAnswer } from './shipments';
import { createOrderStore, type StoredOrder } from './store';

type Seed = {
  /** More orders, by their buyer. */
  of?: Record<string, SampleOrder[]>;
  /** Orders that Parvelo gives the money back for, by their ids. */
  refunds?: string[];
  /** How many milliseconds after the payer the shop learns of a payment. */
  learnsAfter?: number;
  /** False for an older server, which has another route for the status of a payment. */
  hasStatusRoute?: boolean;
};

const PAID_MEANWHILE = bilingual(
  '订单已付款，不能直接取消',
  "This order has been paid and can't be cancelled",
);

const timeText = (time: number | null) => time && new Date(time).toISOString();

/** An answer has room for one creator. With several shops it is the first, named with the others. */
function creatorAnswer({ people }: Toolkit, { creatorIds }: StoredOrder) {
  const [first = people.card(''), ...others] = [...new Set(creatorIds)].map(people.card);
  if (others.length === 0) return first;
  const names = [first, ...others].map(({ name }) => name);
  const name = bilingual(
    names.join('、'),
    names.map(inEnglish).join(', '),
    names.map(inTraditional).join('、'),
  );
  return { ...first, name };
}

function orderAnswer(toolkit: Toolkit, order: StoredOrder) {
  const { discounts, items, payments, shipment } = order;
  const off = discounts.reduce((sum, { amount }) => sum + amount, 0);
  return {
    id: order.id,
    orderNumber: order.orderNumber,
    status: order.status,
    totalAmount: toYuan(order.total),
    originalAmount: toYuan(order.original),
    shippingAmount: toYuan(order.shipping),
    discountSnapshot: order.isOld
      ? { bulkDiscount: 0, couponDiscount: toYuan(off), couponName: null }
      : {
          discounts: discounts.map(({ amount, ...rest }) => ({ ...rest, amount: toYuan(amount) })),
        },
    orderCreateTime: timeText(order.createdAt),
    orderPaidTime: timeText(order.paidAt),
    creator: creatorAnswer(toolkit, order),
    receiver: order.receiver,
    receiverPhone: order.receiverPhone,
    detailAddress: order.detailAddress,
    shippingOrder: shipment?.number ?? null,
    shippingVendorName: shipment?.carrier ?? null,
    items: items.map(({ price, ...item }, index) => ({
      ...item,
      id: `${order.id}-${index + 1}`,
      price: toYuan(price),
    })),
    payments: payments.map((payment) => ({
      ...payment,
      amount: toYuan(payment.amount),
      paidAt: timeText(payment.paidAt),
    })),
  };
}

const filterSchema = z.object({
  status: z.string().optional(),
  category: z.string().optional(),
  startTime: z.coerce.number().default(-Infinity),
  endTime: z.coerce.number().default(Infinity),
});

/** What buyers do with their orders. Checkout makes them. */
export const orders: Feature<Seed> = (toolkit) => {
  const { api, once } = toolkit;
  const store = toolkit.shared(createOrderStore);
  const payments = toolkit.shared(createPayments);
  const addSample = toolkit.shared(createSamples);
  let hasStatusRoute = true;
  countSales(toolkit);
  startProduction(toolkit);
  tellOfOrders(toolkit);
  addFirstOrders(toolkit);

  const find = (call: Call, id = call.req.param('id')) => {
    return store.find(signedIn(call).id, id);
  };
  const filtered = (call: Call) => {
    const buyer = signedIn(call);
    const { status, category, startTime, endTime } = readQuery(call, filterSchema);
    const statuses = status?.split(',');
    return store
      .of(buyer.id)
      .filter(
        (order) =>
          order.createdAt >= startTime &&
          order.createdAt <= endTime &&
          (!category || order.items.some((item) => item.category === category)) &&
          (!statuses || statuses.includes(order.status)),
      );
  };

  api.get('/orders', (call) => {
    const { items, ...pagination } = pageByOffset(call, filtered(call));
    return ok(
      items.map((order) => orderAnswer(toolkit, order)),
      { pagination },
    );
  });
  api.get('/orders/stats', (call) => {
    const counts: Record<string, number> = {};
    for (const { status } of filtered(call)) counts[status] = (counts[status] ?? 0) + 1;
    return ok(counts);
  });
  api.get('/orders/:id', (call) => ok(orderAnswer(toolkit, find(call))));
  api.get('/orders/:id/logistics', (call) => {
    const answer = logisticsAnswer(find(call));
    if (!answer) throw new Refusal('NOT_FOUND');
    return ok(answer);
  });

  const statusAnswer = ({ id, status, total, createdAt }: StoredOrder) =>
    ok({
      orderId: id,
      status,
      totalAmount: toYuan(total),
      orderCreateTime: timeText(createdAt),
    });
  api.get('/orders/:id/status', (call) =>
    hasStatusRoute ? statusAnswer(find(call)) : new Response('', { status: 404 }),
  );
  api.get('/payment/status', (call) => statusAnswer(find(call, call.req.query('orderId'))));

  const paySchema = z.object({ paymentMethod, platform: z.literal('app') });
  api.post('/orders/:id/pay', async (call) => {
    const order = find(call);
    const { paymentMethod: method } = await readBody(call, paySchema);
    // Ahead of a known key as well: its pay order may have been paid since.
    payments.checkPayable(order);
    return once(call, () =>
      ok(payments.open(order, method, call.req.header('Idempotency-Key') ?? null)),
    );
  });

  api.post('/orders/:id/cancel', (call) => {
    const order = find(call);
    if (order.status !== 'PENDING') throw new Refusal('ORDER_NOT_CANCELLABLE');
    payments.closeOpen(order);
    // Somebody may have paid in the moment before, or the time may be over.
    if ((order.status as string) !== 'PENDING') {
      throw new Refusal('ORDER_NOT_CANCELLABLE', { message: PAID_MEANWHILE });
    }
    store.close(order);
    return ok({});
  });
  api.post('/orders/:id/confirm', (call) => {
    const order = find(call);
    if (order.status !== 'SHIPPED') throw new Refusal('ORDER_NOT_CONFIRMABLE');
    store.receive(order);
    return ok({});
  });

  return {
    seed({ of = {}, refunds = [], learnsAfter, hasStatusRoute: hasRoute }) {
      for (const [username, samples] of Object.entries(of)) {
        for (const sample of samples) addSample(username, sample);
      }
      for (const order of store.all()) {
        if (refunds.includes(order.id)) store.move(order, 'REFUNDED');
      }
      if (learnsAfter !== undefined) payments.setting.learnsAfter = learnsAfter;
      if (hasRoute !== undefined) hasStatusRoute = hasRoute;
    },
  };
};
