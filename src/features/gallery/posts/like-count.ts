/** The short count on a card of a grid: 999, 1.3k, 15k. */
export function formatLikeCount(count: number): string {
  if (count < 1000) return String(count);
  if (count >= 10_000) return `${Math.floor(count / 1000)}k`;
  return `${Number((count / 1000).toFixed(1))}k`;
}
