/*
 * Plays the location permission and the system's location switch in a browser. Both live in device
 * settings; the dialogs write them, and the getters read them afresh on each call, so a change
 * made elsewhere counts from the next call on.
 */
import { deviceSetting, parveloDevice } from './browser-console';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./location');
type Setting = 'ask' | 'precise' | 'approximate' | 'refused';

/**
 * The setting "approximate" gives granted and isApproximate both true, so a caller that needs the
 * exact place must look at both.
 */
const permission = () => {
  const setting = deviceSetting<Setting>('location.permission', 'ask');
  return {
    granted: setting === 'precise' || setting === 'approximate',
    canAskAgain: setting !== 'refused',
    isApproximate: setting === 'approximate',
  };
};

export const areLocationServicesOn: Native['areLocationServicesOn'] = async () =>
  deviceSetting('location.services', true);

export const getLocationPermission: Native['getLocationPermission'] = async () => permission();

export const requestLocationPermission: Native['requestLocationPermission'] = async () => {
  // A stored "refused" skips the dialog and is returned as it is.
  if (permission().canAskAgain) {
    const choice = await visitOutsideApp<Setting>({
      app: 'Android',
      text: 'Allow Parvelo to use your location?',
      answers: { Precise: 'precise', Approximate: 'approximate', "Don't allow": 'ask' },
    });
    parveloDevice.set('location.permission', choice);
  }
  return permission();
};

export const openLocationSettings: Native['openLocationSettings'] = async () => {
  const isOn = await visitOutsideApp({
    app: 'Settings',
    text: 'Location',
    answers: { 'Turn on': true, 'Back to Parvelo': false },
  });
  // Going back without turning it on leaves the setting as it was.
  if (isOn) parveloDevice.set('location.services', true);
};
