import type { Toolkit } from '../core/feature';
import { bilingual } from '../core/wording';
import { createInbox } from '../notifications/inbox';
import { createOrderStore, type StoredOrder } from '../orders/store';
import { createPhotos } from './photos';
import { createRequests, paidBy } from './requests';

const reason = (code: string, label: string, descriptionRequired = false) => ({
  ruleId: `rule-${code.toLowerCase()}`,
  code,
  label,
  descriptionRequired,
});
const OTHER = reason('OTHER', bilingual('其他原因', 'Something else'), true);
/** A piece made for somebody comes back only for a fault of ours. */
export const REASONS = [
  reason('WRONG_ITEM', bilingual('与订单不符', "It isn't what I ordered")),
  reason('PRINT_FAULT', bilingual('印花有瑕疵', 'The print has a fault')),
  reason('DAMAGED', bilingual('收到时已损坏', 'It arrived damaged')),
  OTHER,
];
/** Nothing can be wrong yet with a piece that nobody has. */
const REASONS_IN_PRODUCTION = [OTHER];
/** It can be given up only until it is made. */
export const REASONS_BEFORE_PRODUCTION = [
  reason('NOT_WANTED', bilingual('不想要了', 'I changed my mind')),
  reason('WRONG_CHOICE', bilingual('颜色或尺码选错了', 'I chose the wrong size or color')),
  OTHER,
];
export function reasonsFor({ status, shipment }: StoredOrder) {
  if (status === 'PAID') return REASONS_BEFORE_PRODUCTION;
  return shipment ? REASONS : REASONS_IN_PRODUCTION;
}

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

const CROOKED = bilingual(
  '印花歪了，左边高右边低。',
  'The print is crooked: it leans to the right.',
);
const SORRY = bilingual('很抱歉，全额退给你', 'We are sorry about this. You get all of it back.');
const OTHER_COLOUR = bilingual(
  '有一件颜色发错了，另外两件我想留下。',
  "One of them came in the wrong color. I'd like to keep the other two.",
);
const KEEPS_TWO = bilingual(
  '另外两件你留下，这一件的钱退给你',
  'You keep the other two, and get back the money for this one.',
);

/** What linxi has asked for since: one whole order, and a piece of another. */
export function addFirstRequests({ people, shared }: Toolkit): void {
  const buyer = people.byUsername('linxi');
  if (!buyer) return;
  const orders = shared(createOrderStore).of(buyer.id);
  const requests = shared(createRequests);
  const photos = shared(createPhotos);
  const inbox = shared(createInbox);

  for (const status of ['REFUNDED', 'PARTIAL_REFUNDED'] as const) {
    const order = orders.find((one) => one.status === status);
    if (!order) continue;
    const isWhole = status === 'REFUNDED';
    const { code, label } = REASONS[isWhole ? 1 : 0]!;
    const createdAt = order.createdAt + 6 * DAY;
    const amount = isWhole ? order.total : (order.items[0]?.price ?? 0);
    const [handledAt, startedAt, endedAt] = [3, 5, 29].map((hours) => createdAt + hours * HOUR) as [
      number,
      number,
      number,
    ];
    const { id } = requests.add({
      order,
      createdAt,
      reasonCode: code,
      reasonLabel: label,
      description: isWhole ? CROOKED : OTHER_COLOUR,
      photoIds: isWhole ? [photos.sample('jpeg', buyer.id, order.id)] : [],
      approvalMode: 'MANUAL',
      stage: 'RECEIVED',
      status: 'REFUNDED',
      firstHandledAt: handledAt,
      lastHandledAt: endedAt,
      endedAt,
      version: 4,
      timeline: [
        { type: 'SUBMITTED' },
        { type: 'OTHER', at: handledAt, note: isWhole ? SORRY : KEEPS_TWO },
        { type: 'REFUND_REQUESTED', at: startedAt },
        { type: 'REFUND_SUCCEEDED', at: endedAt },
      ],
      refunds: [
        {
          id: `${order.id}-money`,
          amount,
          currency: 'CNY',
          method: paidBy(order),
          status: 'SUCCESS',
          submittedAt: startedAt,
          confirmedAt: endedAt,
          message: '',
        },
      ],
    });
    inbox.tell(buyer.id, 'order.refunded', {
      body: order.items[0]?.productName ?? '',
      imageUrl: order.items[0]?.productImage || null,
      link: `/after-sales/${id}`,
      createdAt: new Date(endedAt).toISOString(),
    });
  }
}
