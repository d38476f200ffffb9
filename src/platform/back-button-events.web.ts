const listeners: (() => boolean)[] = [];

/** In a browser, the Escape key is the phone's back button. */
function press(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.isComposing) return;
  if ([...listeners].reverse().some((listener) => listener())) event.preventDefault();
}

export const onBackButton: typeof import('./back-button-events').onBackButton = (listener) => {
  // Caught on its way down, because text fields keep their keys to themselves.
  if (listeners.length === 0) document.addEventListener('keydown', press, true);
  // Wrapped, so that one function can listen twice and leave once.
  const entry = () => listener();
  listeners.push(entry);
  return () => {
    listeners.splice(listeners.indexOf(entry), 1);
    if (listeners.length === 0) document.removeEventListener('keydown', press, true);
  };
};
