import { create } from 'zustand';

import { BASE_URL } from '@/lib/api-client';
import { SITE_ORIGIN, SITE_STAGING_ORIGIN } from '@/lib/config';

type SocialInteractions = { serverDisabled: boolean; disable: () => void; reset: () => void };

/** Until the app ends, since nothing tells that the server has switched them on again. */
export const useGallerySocialInteractionsStore = create<SocialInteractions>((set) => ({
  serverDisabled: false,
  disable: () => set({ serverDisabled: true }),
  reset: () => set({ serverDisabled: false }),
}));
export const disableGallerySocialInteractions = () =>
  useGallerySocialInteractionsStore.getState().disable();

const hostOf = (url: string) => (URL.canParse(url) ? new URL(url).hostname.toLowerCase() : null);

const siteHost = hostOf(SITE_ORIGIN);
const OWN_HOSTS = [
  siteHost,
  `www.${siteHost}`,
  hostOf(SITE_STAGING_ORIGIN),
  'localhost',
  '127.0.0.1',
  // This machine, as an Android emulator sees it.
  '10.0.2.2',
];

/** Only our own servers take likes and comments; a mirror of the site is for reading. */
export function supportsGallerySocialWrites(url: string = BASE_URL): boolean {
  const host = hostOf(url);
  return host !== null && (OWN_HOSTS.includes(host) || host.startsWith('192.168.'));
}

const isSupported = supportsGallerySocialWrites();

export const useGallerySocialInteractionsEnabled = () =>
  !useGallerySocialInteractionsStore(({ serverDisabled }) => serverDisabled) && isSupported;
