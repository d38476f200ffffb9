import { initI18n } from '@/lib/i18n/i18n';

import {
  type AfterSaleOptions,
  applicationBodySchema,
  createApplicationSchema,
  detailSchema,
} from './schema';

beforeAll(initI18n);

const PHOTO = '4f1c2f80-51a6-4a53-9b6e-2a9c3f0d7e11';
const OTHER_PHOTO = '4f1c2f80-51a6-4a53-9b6e-2a9c3f0d7e12';
const reason = { ruleId: 'r', label: 'Crooked', descriptionRequired: false };
const OPTIONS: AfterSaleOptions = {
  orderId: 'o1',
  policyVersion: '1',
  eligible: true,
  ineligibleReason: null,
  existingAfterSaleId: null,
  stage: 'RECEIVED',
  approvalMode: 'MANUAL',
  reasons: [
    { ...reason, code: 'CROOKED' },
    { ...reason, code: 'OTHER', descriptionRequired: true },
  ],
  imagesRequired: false,
  maxImages: 2,
  maxDescriptionLength: 3,
  autoRefundDeadline: null,
  applicationDeadline: null,
  refundableAmount: 12.5,
  guidance: '',
};

const CROOKED = { reasonCode: 'CROOKED', description: '', imageAssetIds: [] as string[] };

test.each([
  ['a plain one', {}, {}, []],
  ['blanks around the text do not count', {}, { description: ' abc ' }, []],
  ['a reason that nobody offered', {}, { reasonCode: 'LATE' }, ['reasonCode']],
  ['a text that is too long, counted as fields do', {}, { description: 'a👕b' }, ['description']],
  ['a reason that needs words', {}, { reasonCode: 'OTHER', description: '  ' }, ['description']],
  ['a photo twice', {}, { imageAssetIds: [PHOTO, PHOTO] }, ['imageAssetIds']],
  ['no photo where one is needed', { imagesRequired: true }, {}, ['imageAssetIds']],
  [
    'all that is wrong at once, also behind a failed limit',
    { eligible: false, maxImages: 1, imagesRequired: true },
    { reasonCode: 'OTHER', imageAssetIds: [PHOTO, OTHER_PHOTO] },
    ['imageAssetIds', 'reasonCode', 'description'],
  ],
  ['an order with an open request', { existingAfterSaleId: 'a1' }, {}, ['reasonCode']],
])('the form of an application: %s', (_case, options, fields, refused) => {
  const schema = createApplicationSchema({ ...OPTIONS, ...options });
  const result = schema.safeParse({ ...CROOKED, ...fields });
  expect(result.error?.issues.map(({ path }) => path[0]) ?? []).toEqual(refused);
});

test('the text is sent without the blanks around it', () => {
  const fields = { ...CROOKED, description: ' abc ' };
  expect(createApplicationSchema(OPTIONS).parse(fields).description).toBe('abc');
});

test.each([
  ['a further field', { ...CROOKED, orderId: 'o1' }],
  ['no reason', { ...CROOKED, reasonCode: '' }],
  ['a reason of 65 signs', { ...CROOKED, reasonCode: 'x'.repeat(65) }],
  ['a photo without a proper id', { ...CROOKED, imageAssetIds: ['../1'] }],
])('a body is refused for %s', (_case, body) => {
  expect(applicationBodySchema.safeParse(CROOKED).success).toBe(true);
  expect(applicationBodySchema.safeParse(body).success).toBe(false);
});

const AT = '2026-12-24T09:00:00.000Z';
const DETAIL = {
  id: 'a1',
  orderId: 'o1',
  orderNumber: '1',
  reasonCode: 'CROOKED',
  reasonLabel: 'Crooked',
  stage: 'RECEIVED',
  approvalMode: 'MANUAL',
  status: 'ON_HOLD',
  createdAt: AT,
  firstHandledAt: null,
  lastHandledAt: null,
  endedAt: null,
  version: 1,
  description: '',
  policyVersion: '1',
  images: [{ assetId: PHOTO, url: '/api/after-sales/a1/images/x' }],
  timeline: [{ id: 'e1', type: 'SUBMITTED', note: '', actor: 'BUYER', at: AT }],
  refunds: [],
  order: {
    status: 'RECEIVED',
    fulfillmentStatus: null,
    productionStartedAt: null,
    paidAt: AT,
    shippedAt: null,
    confirmedAt: null,
    totalAmount: 12.5,
    refundedAmount: 0,
  },
};

test.each([
  ['a time with an offset', { createdAt: '2026-12-24T17:00:00+08:00' }],
  ['a photo without a proper id', { images: [{ assetId: '1', url: '' }] }],
  ['half a version', { version: 1.5 }],
  ['a field that is missing', { endedAt: undefined }],
])('an answer is refused as a whole for %s', (_case, change) => {
  expect(detailSchema.safeParse(DETAIL).error).toBeUndefined();
  expect(detailSchema.safeParse({ ...DETAIL, ...change }).success).toBe(false);
});
