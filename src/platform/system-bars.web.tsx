/** A browser draws its own. */
export const SystemBars: typeof import('./system-bars').SystemBars = () => <></>;
