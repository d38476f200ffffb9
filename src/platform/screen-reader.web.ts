/** Here it follows the keyboard's focus. */
export const moveScreenReaderTo: typeof import('./screen-reader').moveScreenReaderTo = (view) => {
  const element = view as unknown as HTMLElement;
  if (element.contains(document.activeElement)) return;
  // A plain `div` takes focus only with a tabindex; -1 allows that outside the Tab order.
  element.tabIndex = -1;
  element.style.outline = 'none';
  element.focus({ preventScroll: true });
};
