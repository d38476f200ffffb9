// The router calls the named export; the default one keeps the file a regular route module.
export { redirectSystemPath, redirectSystemPath as default } from '@/app-shell/launch-links';
