import type { ImageLoadEventData } from 'expo-image';
import { useState } from 'react';

const MAX_REMEMBERED = 1024;

/** Proportions of pictures that have loaded in this run of the app, the newest last. */
const ratios = new Map<string, number>();

function remember(url: string, ratio: number): void {
  if (ratios.get(url) === ratio) return;
  ratios.delete(url);
  ratios.set(url, ratio);
  const [oldest] = ratios.keys();
  if (ratios.size > MAX_REMEMBERED && oldest !== undefined) ratios.delete(oldest);
}

/**
 * Lays a picture out at its true height from the first frame when it has been seen before. The view
 * that measures a picture keeps its height, so that nothing moves under the reader.
 */
export function useResolvedAspectRatio(imageUrl: string, fallback = 1) {
  const resolve = () => ({ imageUrl, aspectRatio: ratios.get(imageUrl) ?? fallback });
  const [resolved, setResolved] = useState(resolve);
  // A reused cell needs the next picture's height in this same render.
  const current = resolved.imageUrl === imageUrl ? resolved : resolve();
  if (current !== resolved) setResolved(current);

  const onLoad = ({ source }: ImageLoadEventData) => {
    if (imageUrl && source?.width && source.height) {
      remember(imageUrl, source.width / source.height);
    }
  };
  return { aspectRatio: current.aspectRatio, onLoad };
}
