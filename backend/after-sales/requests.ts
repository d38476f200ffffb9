import type { Toolkit } from '../core/feature';
import { toYuan } from '../core/money';
import { bilingual } from '../core/wording';
import { createOrderStore, isSold, type StoredOrder } from '../orders/store';

type Refund = {
  id: string;
  /** In fen. */
  amount: number;
  currency: string;
  method: string;
  status: string;
  submittedAt: number | null;
  confirmedAt: number | null;
  message: string;
};
type Event = { id: string; type: string; note: string; actor: string; at: number };

export type StoredRequest = {
  id: string;
  order: StoredOrder;
  reasonCode: string;
  reasonLabel: string;
  description: string;
  photoIds: string[];
  approvalMode: 'AUTO' | 'MANUAL';
  stage: string;
  status: string;
  createdAt: number;
  firstHandledAt: number | null;
  lastHandledAt: number | null;
  endedAt: number | null;
  version: number;
  timeline: Event[];
  refunds: Refund[];
};

type NewRequest = Partial<Omit<StoredRequest, 'timeline'>> &
  Pick<StoredRequest, 'order' | 'reasonCode' | 'reasonLabel'> & {
    timeline?: (Pick<Event, 'type'> & Partial<Event>)[];
  };

const MINUTE = 60_000;
const SEEN = bilingual('客服已看过你的申请', 'Support has read your request');
const NOT_ANY_MORE = bilingual('订单已经退过款了', 'The order has been refunded already');

export const hasEnded = ({ status }: StoredRequest) => ['REFUNDED', 'CLOSED'].includes(status);

/** How refunds name the way in which an order was paid. */
export const paidBy = ({ payments }: StoredOrder): string =>
  payments.findLast(({ paidAt }) => paidAt)?.method.toUpperCase() ?? 'NONE';

/** What buyers have asked for after a sale, and what becomes of it, as `toolkit.shared`. */
export function createRequests({ at, shared }: Toolkit) {
  const orders = shared(createOrderStore);
  const requests: StoredRequest[] = [];

  function add(fields: NewRequest): StoredRequest {
    const id = fields.id ?? `refund-${requests.length + 1}`;
    const createdAt = fields.createdAt ?? Date.now();
    const { timeline = [{ type: 'SUBMITTED' }], order } = fields;
    const request: StoredRequest = {
      description: '',
      photoIds: [],
      approvalMode: order.status === 'PAID' ? 'AUTO' : 'MANUAL',
      stage: order.status,
      status: 'PENDING_HANDLING',
      firstHandledAt: null,
      lastHandledAt: null,
      endedAt: null,
      version: 1,
      refunds: [],
      ...fields,
      id,
      createdAt,
      timeline: timeline.map((event, index) => ({
        id: `${id}-event-${index + 1}`,
        note: '',
        actor: event.type === 'SUBMITTED' ? 'BUYER' : 'SUPPORT',
        at: createdAt,
        ...event,
      })),
    };
    requests.push(request);
    return request;
  }

  function note(request: StoredRequest, status: string, type: string, text = ''): void {
    const { timeline, firstHandledAt } = request;
    const now = Date.now();
    const id = `${request.id}-event-${timeline.length + 1}`;
    timeline.push({ id, type, note: text, actor: 'SUPPORT', at: now });
    request.status = status;
    request.version += 1;
    request.firstHandledAt = firstHandledAt ?? now;
    request.lastHandledAt = now;
    if (hasEnded(request)) request.endedAt = now;
  }

  /** The next step comes after a while, unless the money has gone back in another way. */
  const later = (request: StoredRequest, minutes: number, step: (request: StoredRequest) => void) =>
    at(Date.now() + minutes * MINUTE, () => {
      if (isSold(request.order)) step(request);
      else note(request, 'CLOSED', 'CLOSED', NOT_ANY_MORE);
    });

  function handle(request: StoredRequest): void {
    note(request, 'MANUAL_HANDLING', 'OTHER', SEEN);
    later(request, 2, startRefund);
  }
  function startRefund(request: StoredRequest): void {
    const { order, refunds, id } = request;
    refunds.push({
      id: `${id}-money-${refunds.length + 1}`,
      amount: order.total,
      currency: 'CNY',
      method: paidBy(order),
      status: 'PROCESSING',
      submittedAt: Date.now(),
      confirmedAt: null,
      message: '',
    });
    note(request, 'REFUNDING', 'REFUND_REQUESTED');
    later(request, 1, finishRefund);
  }
  function finishRefund(request: StoredRequest): void {
    Object.assign(request.refunds.at(-1)!, { status: 'SUCCESS', confirmedAt: Date.now() });
    note(request, 'REFUNDED', 'REFUND_SUCCEEDED');
    request.order.refundRequestId = request.id;
    orders.move(request.order, 'REFUNDED');
  }

  return {
    add,
    /** One that somebody has just handed in, and that support deals with within minutes. */
    file(fields: NewRequest): StoredRequest {
      const amount = `¥${toYuan(fields.order.total).toFixed(2)}`;
      const note = bilingual(`申请退款 ${amount}`, `For a refund of ${amount}`);
      const request = add({ ...fields, timeline: [{ type: 'SUBMITTED', note }] });
      request.order.awaitsRefund = true;
      later(request, 1, request.approvalMode === 'AUTO' ? startRefund : handle);
      return request;
    },
    /** The newest first. */
    of: (buyerId: string): StoredRequest[] =>
      requests
        .filter(({ order }) => order.buyerId === buyerId)
        .toReversed()
        .toSorted((one, other) => other.createdAt - one.createdAt),
    /** An order takes another request only after one that was closed. */
    standingFor: (order: StoredOrder): StoredRequest | undefined =>
      requests.findLast((request) => request.order === order && request.status !== 'CLOSED'),
  };
}
