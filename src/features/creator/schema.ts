import { z } from 'zod';

import { text } from '@/data/schema-parts';

export const verificationSchema = z.object({
  verified: z.boolean(),
  verifiedAt: text,
  /** The upgrade may be asked for. */
  taskCompleted: z.boolean().catch(false),
  /** The group for creators, in whatever form it comes: who shows it checks it. */
  communityQrcode: z.unknown().optional(),
});
