/** A browser draws its own buttons. */
export const showNavigationBar: typeof import('./navigation-bar').showNavigationBar = () => {};
