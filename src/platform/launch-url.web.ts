import { deviceSetting } from './browser-console';

/** A page always has an address, which says nothing about who opened it. */
export const getLaunchUrl: typeof import('./launch-url').getLaunchUrl = async () =>
  deviceSetting('launch.url', null);
