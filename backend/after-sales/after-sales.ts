import { ok, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { toYuan } from '../core/money';
import { bilingual } from '../core/wording';
import { createOrderStore, isSold, type StoredOrder } from '../orders/store';

const DAY = 24 * 3_600_000;
/** So long after the parcel came, something can be said against it. */
const OPEN_FOR = 7 * DAY;

const reason = (code: string, label: string, descriptionRequired = false) => ({
  ruleId: `rule-${code.toLowerCase()}`,
  code,
  label,
  descriptionRequired,
});
const REASONS = [
  reason('NOT_WANTED', bilingual('不想要了', 'I changed my mind')),
  reason('WRONG_SIZE', bilingual('尺码不合适', "It doesn't fit")),
  reason('PRINT_FAULT', bilingual('印花有瑕疵', 'The print has a fault')),
  reason('DAMAGED', bilingual('收到时已损坏', 'It arrived damaged')),
  reason('OTHER', bilingual('其他原因', 'Something else'), true),
];
const GUIDANCE = bilingual(
  '拍下问题所在，我们会更快处理',
  'Photos of the problem help us to be quick',
);
const NOT_OPEN = bilingual('这个订单不能申请售后', 'Nothing can be returned from this order');
const TOO_LATE = bilingual('已超过售后申请时间', 'The time for after-sales is over');

/** What the buyer can ask for once something was wrong with an order. */
export const afterSales: Feature = ({ api, shared }) => {
  const orders = shared(createOrderStore);

  function optionsOf(order: StoredOrder) {
    const { id, status, total, shipment } = order;
    const deadline = shipment?.receivedAt ? shipment.receivedAt + OPEN_FOR : null;
    const isLate = deadline !== null && deadline < Date.now();
    const eligible = isSold(order) && !isLate;
    return {
      orderId: id,
      policyVersion: '1',
      eligible,
      ineligibleReason: eligible ? null : isLate ? TOO_LATE : NOT_OPEN,
      existingAfterSaleId: null,
      stage: status,
      approvalMode: status === 'PAID' ? 'AUTO' : 'MANUAL',
      reasons: REASONS,
      imagesRequired: false,
      maxImages: 3,
      maxDescriptionLength: 500,
      autoRefundDeadline: null,
      applicationDeadline: deadline && new Date(deadline).toISOString(),
      refundableAmount: eligible ? toYuan(total) : 0,
      guidance: GUIDANCE,
    };
  }

  api.get('/orders/:id/after-sales/options', (call) =>
    ok(optionsOf(orders.find(signedIn(call).id, call.req.param('id')))),
  );
};
