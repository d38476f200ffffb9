import { randomUUID } from 'node:crypto';

import { z } from 'zod';

import type { PaymentMethod } from '../../src/features/payment/payment-channels';
import type { Toolkit } from '../core/feature';
import { toYuan } from '../core/money';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createOrderStore, type StoredOrder } from './store';

type PayOrder = {
  id: string;
  order: StoredOrder;
  method: PaymentMethod;
  key: string | null;
  /** "returned": the money came too late, or a second time. */
  state: 'open' | 'closed' | 'paid' | 'returned';
  paidAt: number;
  isKnownToShop: boolean;
};

const EXPIRED = bilingual(
  '订单已超过支付时间，请重新下单',
  'The time to pay is over. Please order again.',
);
const CANCELLED = bilingual(
  '订单已取消，请重新下单',
  'This order was cancelled. Please order again.',
);
const NOTHING_TO_PAY = bilingual('这个订单不需要支付', 'There is nothing to pay for this order');

/**
 * The payment apps, as far as a shop has to do with them: `toolkit.shared(createPayments)`. They take
 * the money at /payment-app and tell the shop, which may be a little later than they tell the payer.
 */
export function createPayments({ site, shared, at }: Toolkit) {
  const store = shared(createOrderStore);
  const payOrders: PayOrder[] = [];
  const setting = { learnsAfter: 0 };

  function book(payOrder: PayOrder): void {
    const { id, order, method, paidAt } = payOrder;
    payOrder.isKnownToShop = true;
    const isInTime = order.status === 'PENDING' && paidAt < order.payUntil;
    if (!isInTime) payOrder.state = 'returned';
    if (!isInTime && !['PENDING', 'CLOSED'].includes(order.status)) return;
    order.paidAt = paidAt;
    order.payments.push({ id, method, amount: order.total, paidAt, transactionId: `42${id}` });
    store.move(order, isInTime ? 'PAID' : 'REFUNDED');
  }
  /** Takes note of all that has been paid; with `asks`, also of what nobody has told yet. */
  function learn(asks = false): void {
    for (const payOrder of payOrders) {
      const { state, isKnownToShop, paidAt } = payOrder;
      const isTold = asks || paidAt + setting.learnsAfter <= Date.now();
      if (state === 'paid' && !isKnownToShop && isTold) book(payOrder);
    }
  }

  function checkPayable(order: StoredOrder): void {
    if (order.status === 'PENDING' && order.payUntil <= Date.now()) store.close(order);
    if (order.status === 'CLOSED') {
      const message = order.payUntil <= Date.now() ? EXPIRED : CANCELLED;
      throw new Refusal('ORDER_EXPIRED', { message });
    }
    if (order.status !== 'PENDING') {
      throw new Refusal('PAYMENT_NOT_REQUIRED', { message: NOTHING_TO_PAY });
    }
  }
  /** What is closed cannot be paid any more, and what turns out to be paid counts. */
  function closeOpen(order: StoredOrder): void {
    learn(true);
    for (const payOrder of payOrders) {
      if (payOrder.order === order && payOrder.state === 'open') payOrder.state = 'closed';
    }
  }

  /** An order has one open pay order at most, so that nobody can pay it in two apps. */
  function open(order: StoredOrder, method: PaymentMethod, key: string | null) {
    closeOpen(order);
    checkPayable(order);
    const id = `${order.orderNumber}${payOrders.length + 1}`;
    payOrders.push({ id, order, method, key, state: 'open', paidAt: 0, isKnownToShop: false });
    const { payData, ...way } = WAYS[method];
    return {
      orderId: order.id,
      paymentId: `payment-${payOrders.length}`,
      payOrderId: id,
      ...way,
      payData: payData(id, toYuan(order.total)),
    };
  }

  const find = (id: string) => {
    const payOrder = payOrders.find((one) => one.id === id);
    if (!payOrder) throw new Refusal('NOT_FOUND');
    return payOrder;
  };
  const describe = ({ id, order, method, key, state }: PayOrder) => ({
    id,
    orderId: order.id,
    method,
    key,
    state,
    amount: toYuan(order.total).toFixed(2),
  });
  site.get('/payment-app', (call) => call.json(payOrders.map(describe)));
  site.get('/payment-app/:id', (call) => call.json(describe(find(call.req.param('id')))));
  site.post('/payment-app/:id', (call) => {
    const payOrder = find(call.req.param('id'));
    if (payOrder.state !== 'open') throw new Refusal('PAY_ORDER_CLOSED');
    Object.assign(payOrder, { state: 'paid', paidAt: Date.now() });
    learn();
    at(Date.now() + setting.learnsAfter, learn);
    return call.json(describe(payOrder));
  });

  return { setting, learn, checkPayable, closeOpen, open };
}

/** What the app hands over to Alipay: one line, signed. */
const alipayData = (id: string, amount: number) =>
  new URLSearchParams({
    app_id: '2026000000000000',
    method: 'alipay.trade.app.pay',
    out_trade_no: id,
    total_amount: amount.toFixed(2),
    sign_type: 'RSA2',
    sign: randomUUID(),
  }).toString();

const wechatData = (id: string) =>
  JSON.stringify({
    appid: 'wx0000000000000000',
    partnerId: '1600000000',
    prepayId: id,
    package: 'Sign=WXPay',
    noncestr: randomUUID(),
    timestamp: String(Math.floor(Date.now() / 1000)),
    sign: randomUUID(),
  });

type Way = {
  wayCode: string;
  payDataType: string;
  payData: (id: string, amount: number) => string;
};
const WAYS: Record<PaymentMethod, Way> = {
  alipay: { wayCode: 'ALI_APP', payDataType: 'aliapp', payData: alipayData },
  wechat: { wayCode: 'WX_APP', payDataType: 'wxapp', payData: wechatData },
};
export const paymentMethod = z.enum(Object.keys(WAYS) as PaymentMethod[]);
