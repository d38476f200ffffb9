import { z } from 'zod';

/** What the account wants to be told. What is missing counts as wanted. */
export const preferencesSchema = z.object({
  service: z.boolean().optional(),
  community: z.boolean().optional(),
});
export type NotificationPreferences = z.infer<typeof preferencesSchema>;
