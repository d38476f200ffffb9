type Sheet = {
  windowHeight: number;
  bottomInset: number;
  mode: 'buy' | 'cart';
  /** Absent until it has been measured. */
  optionsHeight: number | undefined;
};

/** The handle, the address of a purchase, the product and the button. */
const FIXED_HEIGHT = { buy: 249, cart: 200 } as const;

/** As high as the options need, within what looks right on the screen; beyond that they scroll. */
export function getSkuSheetHeight({ windowHeight, bottomInset, mode, optionsHeight }: Sheet) {
  const share = windowHeight < 600 ? 0.95 : windowHeight < 800 ? 0.9 : 0.85;
  const greatest = share * windowHeight;
  if (optionsHeight === undefined) return greatest;
  const least = Math.min(0.55 * windowHeight, greatest);
  const needed = FIXED_HEIGHT[mode] + bottomInset + optionsHeight + 8;
  return Math.min(Math.max(needed, least), greatest);
}
