import { z } from 'zod';

const emptyAsNull = z
  .string()
  .nullish()
  .transform((value) => value || null);

/** The inbox is all or nothing: a page with one broken message is refused whole. */
export const inboxMessageSchema = z.object({
  id: z.string().min(1),
  type: z.string().min(1),
  category: z
    .enum([
      'ORDER',
      'LOGISTICS',
      'VERIFICATION',
      'WITHDRAW',
      'MARKETING',
      'ANNOUNCEMENT',
      'COMMUNITY',
      'GENERATION',
    ])
    .catch('ANNOUNCEMENT'),
  title: z.string(),
  body: z.string(),
  link: z.string().nullable(),
  imageUrl: emptyAsNull,
  avatarUrl: emptyAsNull,
  actorId: emptyAsNull,
  actorUsername: emptyAsNull,
  actorName: emptyAsNull,
  taskId: emptyAsNull,
  workId: emptyAsNull,
  taskErrorCode: emptyAsNull,
  readAt: z.iso.datetime().nullable(),
  createdAt: z.iso.datetime(),
});
export type InboxMessage = z.infer<typeof inboxMessageSchema>;

export const listInboxMessagesResultSchema = z.object({
  messages: z.array(inboxMessageSchema),
  nextCursor: z.string().min(1).nullable(),
});
export const inboxUnreadCountSchema = z.number().int().min(0);
