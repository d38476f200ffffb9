let backdrop: string | null = null;

/**
 * Whoever opens the card may hand over a picture of the screen, which then shows behind it.
 * @later
 */
export function setShopQrBackdropUri(uri: string | null): void {
  backdrop = uri;
}

/** Gives it once. */
export function consumeShopQrBackdropUri(): string | null {
  const uri = backdrop;
  backdrop = null;
  return uri;
}
