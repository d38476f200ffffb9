/** The browser's own words. To take them apart costs more of the start than they are worth. */
export const deviceWords: typeof import('./device-words').deviceWords = () => [navigator.userAgent];
