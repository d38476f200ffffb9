import { randomUUID } from 'node:crypto';

import { z } from 'zod';

import { type Call, HERE, ok, readBody, readForm, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { toYuan } from '../core/money';
import { pageByNumber } from '../core/paging';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createSamples } from '../orders/first-orders';
import { createOrderStore, isSold, type StoredOrder } from '../orders/store';
import { addFirstRequests, REASONS, REASONS_BEFORE_PRODUCTION, reasonsFor } from './first-requests';
import { createPhotos, type SamplePhoto } from './photos';
import { createRequests, hasEnded, type StoredRequest } from './requests';

const DAY = 24 * 3_600_000;
/** So long after the parcel came, something can be said against it. */
const OPEN_FOR = 7 * DAY;

const GUIDANCE = bilingual(
  '拍下问题所在，我们会更快处理',
  'Photos of the problem help us to be quick',
);
const NOT_OPEN = bilingual('这个订单不能申请售后', "This order can't be refunded");
const TOO_LATE = bilingual(
  '签收超过 7 天，不能再申请售后',
  'Refunds are possible for 7 days after delivery',
);
const IN_PRODUCTION = bilingual(
  '已开始制作，不能再以这个原因退款。请重新选择原因',
  "Production has started, so this reason no longer applies. Choose another if there's a problem.",
);

type Seed = {
  /** Requests of a person, by handle, each for an order of its own; the oldest first. */
  of?: Record<
    string,
    (Partial<Omit<StoredRequest, 'order' | 'photoIds'>> & { photos?: SamplePhoto[] })[]
  >;
  /** Fields of what can be asked for, by the order's id; for all others under "*". */
  options?: Record<string, Record<string, unknown>>;
  /** How long photos wait for their request, in milliseconds. */
  photosLastFor?: number;
};

const applicationSchema = z.strictObject({
  reasonCode: z.string(),
  description: z.string(),
  imageAssetIds: z.array(z.uuid()),
});

const timeText = (time: number | null | undefined) => (time ? new Date(time).toISOString() : null);

/** What the buyer can ask for once something was wrong with an order. */
export const afterSales: Feature<Seed> = (toolkit) => {
  const { api, people, shared } = toolkit;
  const orders = shared(createOrderStore);
  const requests = shared(createRequests);
  const photos = shared(createPhotos);
  const otherOptions = new Map<string, Record<string, unknown>>();
  const accepted = new Map<string, Record<string, unknown>>();
  addFirstRequests(toolkit);

  function optionsOf(order: StoredOrder) {
    const { id, status, total, shipment } = order;
    const deadline = shipment?.receivedAt ? shipment.receivedAt + OPEN_FOR : null;
    const isLate = deadline !== null && deadline < Date.now();
    const eligible = isSold(order) && !isLate && total > 0;
    return {
      orderId: id,
      policyVersion: '1',
      eligible,
      ineligibleReason: eligible ? null : isLate ? TOO_LATE : NOT_OPEN,
      existingAfterSaleId: requests.standingFor(order)?.id ?? null,
      stage: status,
      approvalMode: status === 'PAID' ? 'AUTO' : 'MANUAL',
      reasons: reasonsFor(order),
      imagesRequired: false,
      maxImages: 3,
      maxDescriptionLength: 500,
      autoRefundDeadline: null,
      applicationDeadline: timeText(deadline),
      refundableAmount: eligible ? toYuan(total) : 0,
      guidance: GUIDANCE,
      ...otherOptions.get('*'),
      ...otherOptions.get(id),
    };
  }

  const summary = (request: StoredRequest) => ({
    id: request.id,
    orderId: request.order.id,
    orderNumber: request.order.orderNumber,
    reasonCode: request.reasonCode,
    reasonLabel: request.reasonLabel,
    stage: request.stage,
    approvalMode: request.approvalMode,
    status: request.status,
    createdAt: timeText(request.createdAt),
    firstHandledAt: timeText(request.firstHandledAt),
    lastHandledAt: timeText(request.lastHandledAt),
    endedAt: timeText(request.endedAt),
    version: request.version,
  });

  function detail(request: StoredRequest) {
    const { id, order, refunds, timeline, photoIds } = request;
    const returned = refunds.filter(({ status }) => status === 'SUCCESS');
    return {
      ...summary(request),
      description: request.description,
      policyVersion: '1',
      images: photoIds.map((assetId) => ({
        assetId,
        url: `/api/after-sales/${id}/images/${assetId}`,
      })),
      timeline: timeline.map((event) => ({ ...event, at: timeText(event.at) })),
      refunds: refunds.map((refund) => ({
        ...refund,
        amount: toYuan(refund.amount),
        submittedAt: timeText(refund.submittedAt),
        confirmedAt: timeText(refund.confirmedAt),
      })),
      order: {
        status: order.status,
        fulfillmentStatus: null,
        productionStartedAt: null,
        paidAt: timeText(order.paidAt),
        shippedAt: timeText(order.shipment?.shippedAt),
        confirmedAt: timeText(order.shipment?.receivedAt),
        totalAmount: toYuan(order.total),
        refundedAmount: toYuan(returned.reduce((sum, { amount }) => sum + amount, 0)),
      },
    };
  }

  const findOrder = (call: Call) => orders.find(signedIn(call).id, call.req.param('orderId'));
  function findRequest(call: Call): StoredRequest {
    const request = requests.of(signedIn(call).id).find(({ id }) => id === call.req.param('id'));
    if (!request) throw new Refusal('NOT_FOUND');
    return request;
  }

  api.get('/orders/:orderId/after-sales/options', (call) => ok(optionsOf(findOrder(call))));

  api.post('/orders/:orderId/after-sales/images', async (call) => {
    const { id } = findOrder(call);
    const { file } = await readForm(call, z.object({ file: z.instanceof(File) }));
    const { assetId, expiresAt } = await photos.take(file, signedIn(call).id, id);
    const previewUrl = `${HERE}/api/orders/${id}/after-sales/images/${assetId}`;
    return ok({ assetId, previewUrl, expiresAt: timeText(expiresAt) });
  });
  api.get('/orders/:orderId/after-sales/images/:assetId', (call) => {
    const assetId = call.req.param('assetId');
    photos.check([assetId], signedIn(call).id, findOrder(call).id);
    return photos.answer(assetId);
  });

  function file(order: StoredOrder, application: z.infer<typeof applicationSchema>): StoredRequest {
    const { reasonCode, imageAssetIds } = application;
    const description = application.description.trim();
    const options = optionsOf(order);
    const reason = options.reasons.find(({ code }) => code === reasonCode);
    if (!reason && REASONS_BEFORE_PRODUCTION.some(({ code }) => code === reasonCode)) {
      throw new Refusal('INVALID_STATE', { message: IN_PRODUCTION });
    }
    const isComplete =
      reason &&
      description.length <= options.maxDescriptionLength &&
      (description || !reason.descriptionRequired) &&
      imageAssetIds.length <= options.maxImages &&
      new Set(imageAssetIds).size === imageAssetIds.length &&
      (imageAssetIds.length > 0 || !options.imagesRequired);
    if (!isComplete) throw new Refusal('INVALID_INPUT');
    photos.check(imageAssetIds, order.buyerId, order.id);
    return requests.file({
      order,
      reasonCode,
      reasonLabel: reason.label,
      description,
      photoIds: imageAssetIds,
    });
  }

  api.post('/orders/:orderId/after-sales', async (call) => {
    const order = findOrder(call);
    const body = await readBody(call, applicationSchema).catch((error: Error) => error);
    // From here on nothing waits, so two calls at once cannot file two requests.
    const key = `${order.id} ${call.req.header('Idempotency-Key') ?? randomUUID()}`;
    const known = accepted.get(key);
    if (known) return ok({ ...known, existing: true });
    const standing = requests.standingFor(order);
    const isOpen = standing && !hasEnded(standing);
    if (!isOpen && (standing || !optionsOf(order).eligible)) throw new Refusal('INVALID_STATE');
    if (!isOpen && body instanceof Error) throw body;
    const request = isOpen ? standing : file(order, body as z.infer<typeof applicationSchema>);
    const { id, status, approvalMode, version } = request;
    const answer = { id, status, approvalMode, version, existing: Boolean(isOpen) };
    accepted.set(key, answer);
    return ok(answer);
  });

  const filterSchema = z.object({
    orderId: z.string().optional(),
    group: z.enum(['active', 'ended']).optional(),
  });
  api.get('/after-sales', (call) => {
    const { orderId, group } = readQuery(call, filterSchema);
    const found = requests
      .of(signedIn(call).id)
      .filter(
        (request) =>
          (!orderId || request.order.id === orderId) &&
          (!group || hasEnded(request) === (group === 'ended')),
      );
    return ok(pageByNumber(call, found.map(summary)));
  });
  api.get('/after-sales/:id', (call) => ok(detail(findRequest(call))));
  api.get('/after-sales/:id/images/:assetId', (call) => {
    const assetId = call.req.param('assetId');
    if (!findRequest(call).photoIds.includes(assetId)) throw new Refusal('NOT_FOUND');
    return photos.answer(assetId);
  });

  return {
    seed({ of = {}, options = {}, photosLastFor }) {
      const addOrder = shared(createSamples);
      for (const [username, samples] of Object.entries(of)) {
        const { id: buyerId } = people.named(username);
        for (const { photos: names = [], ...fields } of samples) {
          const order = addOrder(username, { status: 'PAID', minutesAgo: 60 });
          const photoIds = names.map((name) => photos.sample(name, buyerId, order.id));
          const { code: reasonCode, label: reasonLabel } = REASONS[1]!;
          requests.add({ order, reasonCode, reasonLabel, photoIds, ...fields });
        }
      }
      for (const [id, fields] of Object.entries(options)) otherOptions.set(id, fields);
      if (photosLastFor !== undefined) photos.setting.lastFor = photosLastFor;
    },
  };
};
