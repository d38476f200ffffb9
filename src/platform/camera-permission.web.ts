import { deviceSetting, parveloDevice } from './browser-console';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./camera-permission');
type Setting = 'ask' | 'granted' | 'refused';

const answer = () => {
  const setting = deviceSetting<Setting>('camera.permission', 'ask');
  return { granted: setting === 'granted', canAskAgain: setting !== 'refused' };
};

export const cameraNeedsStorage: Native['cameraNeedsStorage'] = false;

export const getCameraPermission: Native['getCameraPermission'] = async () => answer();

export const requestCameraPermission: Native['requestCameraPermission'] = async () => {
  if (answer().canAskAgain) {
    const choice = await visitOutsideApp<Setting>({
      app: 'Android',
      text: 'Allow Parvelo to take pictures?',
      answers: { 'While using the app': 'granted', "Don't allow": 'ask' },
    });
    parveloDevice.set('camera.permission', choice);
  }
  return answer();
};
