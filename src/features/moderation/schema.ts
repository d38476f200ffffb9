import { z } from 'zod';

import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

const reportTargetType = z.enum(['product', 'shop', 'user', 'gallery_post', 'gallery_work']);

export const reportInputSchema = z.object({
  targetType: reportTargetType,
  targetId: z.string(),
  /** Whose it is, as far as the screen knows. */
  ownerId: z.string().optional(),
  reasonCode: z.string(),
  note: z.string().optional(),
});
export type ReportInput = z.infer<typeof reportInputSchema>;

/** The labels are ids of texts. */
export const REPORT_REASONS = [
  { code: 'pornography', label: 'BRYkm-' /* Adult / explicit */ },
  { code: 'violence', label: 'alpMj5' /* Violence */ },
  { code: 'hate', label: 'LyArti' /* Hate or discrimination */ },
  { code: 'harassment', label: '0aJ7UZ' /* Harassment / abuse */ },
  { code: 'infringement', label: 'CNL3Db' /* Infringement (copyright / portrait) */ },
  { code: 'fraud', label: 'XGBapz' /* Fraud */ },
  { code: 'illegal', label: 'JEaAXY' /* Illegal content */ },
  { code: 'other', label: 'DOF0Bv' /* Other */ },
] as const;
const REPORT_REASON_CODES = REPORT_REASONS.map(({ code }) => code);

export const LONGEST_NOTE = 200;

/** Made anew for each check, so that its messages are in the language of the moment. */
export const createReportSchema = () =>
  z.object({
    reasonCode: z.enum(REPORT_REASON_CODES, {
      error: i18n._('PBEZyB' /* Choose a reason */),
    }),
    note: z.string().refine(isUpTo(LONGEST_NOTE), {
      error: i18n._('f2nfUp' /* Keep your note to 200 characters */),
    }),
  });
