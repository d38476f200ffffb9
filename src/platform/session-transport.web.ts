type Native = typeof import('./session-transport');

/** A browser keeps the session's cookie itself and lets no page touch it. */
export const SESSION_CREDENTIALS: Native['SESSION_CREDENTIALS'] = 'same-origin';

export const cookieHeader: Native['cookieHeader'] = () => ({});
