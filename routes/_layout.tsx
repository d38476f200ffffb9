export { ErrorBoundary } from 'expo-router';

export { RootLayout as default } from '@/app-shell/root-layout';

// Keeps Home below a screen that a link opened, so that "back" leads somewhere.
export const unstable_settings = { anchor: '(tabs)' };
