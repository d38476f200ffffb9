import {
  getForegroundPermissionsAsync,
  hasServicesEnabledAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
} from 'expo-location';

import { nativeSdk } from './native-sdk';
import { openAppSettings } from './open-url';

export type LocationPermission = {
  granted: boolean;
  /** False once the user has refused for good; then only the system's settings help. */
  canAskAgain: boolean;
  /** True when the app may know the neighbourhood, but not the place. */
  isApproximate: boolean;
};

const describe = ({ granted, canAskAgain, android }: LocationPermissionResponse) => ({
  granted,
  canAskAgain,
  isApproximate: granted && android?.accuracy === 'coarse',
});

/** Whether the phone finds its place at all, whatever an app may know of it. */
export const areLocationServicesOn = (): Promise<boolean> => hasServicesEnabledAsync();

export const getLocationPermission = async (): Promise<LocationPermission> =>
  describe(await getForegroundPermissionsAsync());
export const requestLocationPermission = async (): Promise<LocationPermission> =>
  describe(await requestForegroundPermissionsAsync());

// The package's own script fails when it is loaded in a build without its native half.
const launcher = nativeSdk<{
  startActivity(action: string, params: object): Promise<unknown>;
}>('ExpoIntentLauncher');

/** The system's page that turns finding places on. */
export function openLocationSettings(): void {
  // Ends only when the user comes back.
  launcher
    .startActivity('android.settings.LOCATION_SOURCE_SETTINGS', {})
    .catch(() => openAppSettings());
}
