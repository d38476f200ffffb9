/**
 * For answers that may come in another order than they were asked for. Call what it gives when
 * something begins: that tells later whether nothing else has begun since.
 */
export function trackNewest(): () => () => boolean {
  let newest = 0;
  return () => {
    newest += 1;
    const own = newest;
    return () => own === newest;
  };
}
