import { z } from 'zod';

/** A picture or film in one of the groups that the server keeps, so that they change without a release. */
const appItemSchema = z.looseObject({
  id: z.union([z.string(), z.number()]).transform(String),
  mediaType: z.string(),
  imageUrl: z.string().nullish(),
  videoUrl: z.string().nullish(),
  linkUrl: z.string().nullish(),
});
export type AppItem = z.infer<typeof appItemSchema>;

export const groupSchema = z.object({ items: z.array(appItemSchema).nullish() }).nullable();

export const filterImageItems = (items: AppItem[]) =>
  items.filter(({ mediaType }) => mediaType === 'image');
