import type { GalleryCategory } from './schema';

/** The user's own order first; categories that it does not name follow in the server's order. */
export function mergeGalleryCategoryOrder(
  categories: readonly GalleryCategory[],
  savedKeys: readonly string[] | undefined,
): GalleryCategory[] {
  const sorted = [...categories].sort((one, other) => one.sortOrder - other.sortOrder);
  const rest = new Map(sorted.map((category) => [category.key, category]));
  const chosen = (savedKeys ?? []).flatMap((key) => {
    const category = rest.get(key);
    rest.delete(key);
    return category ?? [];
  });
  return [...chosen, ...rest.values()];
}
