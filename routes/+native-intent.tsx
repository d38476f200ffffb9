// The router calls the export of this name; the default one keeps the file a regular route module.
export {
  openSystemLink as redirectSystemPath,
  openSystemLink as default,
} from '@/app-shell/launch-links';
