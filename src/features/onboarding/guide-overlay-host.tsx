/** Will point out what is new on a screen; there are no guides yet. */
export function GuideOverlayHost() {
  return null;
}
