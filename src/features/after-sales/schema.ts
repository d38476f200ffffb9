import { z } from 'zod';

import { i18n } from '@/lib/i18n/i18n';
import { itemsOf, joinPages } from '@/lib/joined-pages';
import { isUpTo } from '@/lib/text-length';

// Money and a dispute depend on these answers: one with a broken field counts as none at all.
const time = z.iso.datetime();
const maybeTime = time.nullable();
const amount = z.number().min(0);
const count = z.int().min(0);
const position = z.int().min(1);

export const optionsSchema = z.object({
  orderId: z.string(),
  policyVersion: z.string(),
  eligible: z.boolean(),
  ineligibleReason: z.string().nullable(),
  existingAfterSaleId: z.string().nullable(),
  stage: z.string(),
  approvalMode: z.string(),
  reasons: z.array(
    z.object({
      ruleId: z.string(),
      code: z.string(),
      label: z.string(),
      descriptionRequired: z.boolean(),
    }),
  ),
  imagesRequired: z.boolean(),
  maxImages: count,
  maxDescriptionLength: count,
  autoRefundDeadline: maybeTime,
  applicationDeadline: maybeTime,
  refundableAmount: amount,
  guidance: z.string(),
});
/** What the buyer may ask for with an order. */
export type AfterSaleOptions = z.infer<typeof optionsSchema>;

export const summarySchema = z.object({
  id: z.string(),
  orderId: z.string(),
  orderNumber: z.string(),
  reasonCode: z.string(),
  reasonLabel: z.string(),
  stage: z.string(),
  approvalMode: z.string(),
  status: z.string(),
  createdAt: time,
  firstHandledAt: maybeTime,
  lastHandledAt: maybeTime,
  endedAt: maybeTime,
  version: position,
});
export type AfterSaleApplication = z.infer<typeof summarySchema>;

export const detailSchema = summarySchema.extend({
  description: z.string(),
  policyVersion: z.string(),
  images: z.array(z.object({ assetId: z.uuid(), url: z.string() })),
  timeline: z.array(
    z.object({
      id: z.string(),
      type: z.string(),
      note: z.string(),
      actor: z.string(),
      at: time,
    }),
  ),
  refunds: z.array(
    z.object({
      id: z.string(),
      amount,
      currency: z.string(),
      method: z.string(),
      status: z.string(),
      submittedAt: maybeTime,
      confirmedAt: maybeTime,
      message: z.string(),
    }),
  ),
  order: z.object({
    status: z.string(),
    fulfillmentStatus: z.string().nullable(),
    productionStartedAt: maybeTime,
    paidAt: maybeTime,
    shippedAt: maybeTime,
    confirmedAt: maybeTime,
    totalAmount: amount,
    refundedAmount: amount,
  }),
});
export type AfterSaleDetail = z.infer<typeof detailSchema>;

export const listSchema = z.object({
  items: z.array(summarySchema),
  total: count,
  page: position,
  pageSize: position,
});
export type AfterSalePage = z.infer<typeof listSchema>;
export const flattenAfterSales = (pages?: AfterSalePage[]): AfterSaleApplication[] =>
  joinPages(pages, itemsOf);
export type AfterSaleGroup = 'all' | 'active' | 'ended';

export const submissionSchema = z.object({
  id: z.string(),
  status: z.string(),
  approvalMode: z.string(),
  version: position,
  /** The server had this application already. */
  existing: z.boolean(),
});
export type AfterSaleSubmission = z.infer<typeof submissionSchema>;

export const uploadedImageSchema = z.object({
  assetId: z.uuid(),
  previewUrl: z.url(),
  expiresAt: time,
});
export type UploadedImage = z.infer<typeof uploadedImageSchema>;

export const applicationBodySchema = z.strictObject({
  reasonCode: z.string().min(1).refine(isUpTo(64)),
  description: z.string(),
  imageAssetIds: z.array(z.uuid()),
});
export type ApplicationBody = z.infer<typeof applicationBodySchema>;

/** What the form of an order takes. Its messages are in the language of the moment it is made. */
export function createApplicationSchema(options: AfterSaleOptions) {
  const { reasons, maxDescriptionLength, maxImages } = options;
  const reasonOf = (reasonCode: string) => reasons.find(({ code }) => code === reasonCode);
  // Limits are refinements, because after a failed length check the questions below are not asked.
  return z
    .object({
      reasonCode: z
        .string()
        .refine((code) => reasonOf(code), i18n._('Jhuc7_' /* Choose a reason */)),
      description: z
        .string()
        .trim()
        .refine(isUpTo(maxDescriptionLength), i18n._('MIExbJ' /* The description is too long */)),
      imageAssetIds: z
        .array(z.uuid())
        .refine(({ length }) => length <= maxImages, i18n._('7LtIBi' /* Too many images */)),
    })
    .superRefine(({ reasonCode, description, imageAssetIds }, context) => {
      const refuse = (field: keyof ApplicationBody, message: string) =>
        context.addIssue({ code: 'custom', path: [field], message });
      if (!options.eligible || options.existingAfterSaleId !== null) {
        refuse('reasonCode', i18n._('ofGSMd' /* You can't request a refund for this order now */));
      }
      if (reasonOf(reasonCode)?.descriptionRequired && description === '') {
        refuse('description', i18n._('V79iiz' /* Describe the problem */));
      }
      if (options.imagesRequired && imageAssetIds.length === 0) {
        refuse('imageAssetIds', i18n._('VETz-y' /* Add photos of the problem */));
      }
      if (new Set(imageAssetIds).size < imageAssetIds.length) {
        refuse('imageAssetIds', i18n._('LCgjKu' /* The same image was added twice */));
      }
    });
}
