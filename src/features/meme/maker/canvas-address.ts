import { API_ORIGIN } from '@/lib/config';

/** The page that draws a template. */
export const absoluteCanvasUrl = (canvasUrl: string): string => API_ORIGIN + canvasUrl;

/** "/canvas/cat" is ours, but "@other.example/cat" or ".other.example" lead somewhere else. */
export function isOwnPage(address: string): boolean {
  try {
    return new URL(address).origin === API_ORIGIN;
  } catch {
    return false;
  }
}
