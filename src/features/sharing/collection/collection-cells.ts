export type PosterCell = {
  uri: string | null;
  /** How many more there are behind this one. */
  overflowCount: number;
};

/** The first pictures of a selection; the last of them tells how many did not find a place. */
export function buildPosterCells(
  covers: readonly (string | null)[],
  itemCount: number,
  places = 4,
): PosterCell[] {
  const count = Math.min(itemCount, places);
  return Array.from({ length: count }, (_, index) => ({
    uri: covers[index] ?? null,
    overflowCount: index === count - 1 ? itemCount - count : 0,
  }));
}
