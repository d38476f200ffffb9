import { z } from 'zod';

import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

/** What the form takes, with messages in the language of the moment. */
export const alipayAccountSchema = () =>
  z.object({
    alipayLogonId: z
      .string()
      .trim()
      .min(3, i18n._('wGPNG8' /* Use at least 3 characters for the account */))
      .refine(isUpTo(100), i18n._('_ED1NN' /* Use at most 100 characters for the account */)),
    holderName: z
      .string()
      .trim()
      .min(2, i18n._('MXbr_z' /* Use at least 2 characters */))
      .refine(isUpTo(30), i18n._('QRNpmC' /* Use at most 30 characters */)),
  });
