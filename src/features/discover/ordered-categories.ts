import { useUntilAnswered } from '@/data/until-answered';
import { useAuthenticatedGalleryQueryEnabled } from '@/features/gallery/api';
import { mergeGalleryCategoryOrder } from '@/features/gallery/feeds/category-order';
import { useGalleryCategories, useMyGalleryCategoryOrder } from '@/features/gallery/feeds/queries';

/** All categories, for a signed-in user in the order that the user gave them. */
export function useOrderedCategories() {
  const categoryQuery = useUntilAnswered(useGalleryCategories());
  const { data: saved, refetch: refetchOrder } = useMyGalleryCategoryOrder();
  const isSignedIn = useAuthenticatedGalleryQueryEnabled();
  const categories = mergeGalleryCategoryOrder(categoryQuery.data ?? [], saved?.categoryKeys);
  const refresh = () =>
    Promise.all([categoryQuery.refetch(), isSignedIn ? refetchOrder() : undefined]);
  return { categories, categoryQuery, isSignedIn, refresh };
}
