/** A page may not close itself, so it goes blank. */
export const exitApp: typeof import('./exit-app').exitApp = () => location.replace('about:blank');
