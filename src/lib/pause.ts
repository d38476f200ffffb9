/** Without a time, only so long that touches and rendering get their turn in between. */
export const pause = (ms = 0) => new Promise<void>((resolve) => setTimeout(resolve, ms));

export const nextFrame = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => resolve()));
