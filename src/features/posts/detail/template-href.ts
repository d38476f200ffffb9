import type { Href } from 'expo-router';

type Source = { templateId: string; workId?: string; imageUrl?: string | null };

/** The template editor, to make something like a work that is shown. */
export const templateHref = ({ templateId, workId, imageUrl }: Source): Href => ({
  pathname: '/gallery/template/[id]',
  params: {
    id: templateId,
    ...(workId && { sourceWorkId: workId }),
    ...(imageUrl && { sourceImageUrl: imageUrl }),
  },
});
