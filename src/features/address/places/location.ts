import { useState } from 'react';

import { askWithNotice, offerSettings } from '@/components/ui/ask-with-notice';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { resultWithin } from '@/lib/time-limit';
import {
  areLocationServicesOn,
  getLocationPermission,
  openLocationSettings,
  requestLocationPermission,
} from '@/platform/location';
import { map, type MapAddress, type MapLocation } from '@/platform/map';

const logger = getLogger('NETWORK');

const servicesAlert = () => ({
  title: i18n._('VIqEw7' /* Location is turned off */),
  message: i18n._('lg-u9G' /* Turn on location in system settings to find addresses nearby */),
  openSettings: openLocationSettings,
});
const precisionAlert = () => ({
  title: i18n._('-CxkRR' /* Precise location required */),
  message: i18n._(
    'JQzyBt' /* Allow precise location in system settings to find addresses nearby */,
  ),
  cancelLabel: i18n._('5EPSN0' /* Not now */),
});
const permissionAlert = () => ({
  title: i18n._('saBITv' /* Location access is off */),
  message: i18n._('pdSzQ-' /* Allow location in system settings to find addresses nearby */),
});

/** Asks for the exact place, and explains every refusal but a missing consent. */
export async function ensureFineLocationPermission(): Promise<'granted' | 'denied'> {
  if (!hasPrivacyConsent()) {
    logger.warn('Location aborted: privacy consent not given');
    return 'denied';
  }
  if (!(await areLocationServicesOn())) {
    logger.warn('Location aborted: device location services disabled');
    void offerSettings(servicesAlert());
    return 'denied';
  }
  const current = await getLocationPermission();
  logger.info('getForegroundPermissions', current);
  // The system would not ask again for more than it has been given.
  if (current.isApproximate) {
    void offerSettings(precisionAlert());
    return 'denied';
  }
  const answer = await askWithNotice({
    kind: 'location',
    read: async () => current,
    request: async () => {
      logger.info('Requesting foreground location permission…');
      const requested = await requestLocationPermission();
      logger.info('requestForegroundPermissions', requested);
      return requested;
    },
    alertFor: ({ granted, isApproximate }) => {
      if (!granted) return permissionAlert();
      return isApproximate ? precisionAlert() : null;
    },
  });
  return answer.granted && !answer.isApproximate ? 'granted' : 'denied';
}

/** Never asks the user and never shows anything. */
export async function hasPreciseLocationPermission(): Promise<boolean> {
  if (!hasPrivacyConsent() || !(await areLocationServicesOn())) return false;
  const { granted, isApproximate } = await getLocationPermission();
  return granted && !isApproximate;
}

/** Under a roof, a position may never come. */
const LONGEST_SEARCH_MS = 10_000;

export async function findPosition(): Promise<MapLocation> {
  await map.setLocatingWithReGeocode(false);
  const position = await resultWithin(LONGEST_SEARCH_MS, map.getCurrentLocation());
  if (position === 'late') throw new Error('No position');
  return position;
}

/** The province, city, district and township of a place. */
export async function describePlace(location: MapLocation): Promise<MapAddress | undefined> {
  const search = { location, radius: 500, requireExtension: true };
  return (await map.reGeocode(search)).addressComponent;
}

export type LocatedRegion = Omit<MapAddress, 'township'> & { street: string };

async function findRegion(): Promise<LocatedRegion | 'denied' | null> {
  try {
    if (!(await hasPreciseLocationPermission())) return 'denied';
    const address = await describePlace(await findPosition());
    if (address?.province) {
      const { province, city, district, township } = address;
      logger.info('Location resolved', { province, city, district });
      return { province, city, district, street: township || '' };
    }
    logger.warn('reGeocode returned no address');
  } catch (error) {
    logger.error('Location failed', error);
  }
  return null;
}

/** Finds the region that the device is in. It never asks for the permission. */
export function useLocateAddress() {
  const [status, setStatus] = useState<'idle' | 'loading' | 'denied' | 'success' | 'error'>('idle');
  const locate = async () => {
    setStatus('loading');
    const region = await findRegion();
    if (region === 'denied') setStatus('denied');
    else setStatus(region ? 'success' : 'error');
    return region;
  };
  return { locate, status, isLocating: status === 'loading' };
}
