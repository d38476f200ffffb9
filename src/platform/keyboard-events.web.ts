import { Dimensions } from 'react-native';

import { deviceSetting, onDeviceEvent } from './browser-console';

type Events = typeof import('./keyboard-events');

/** A browser has no keyboard on its screen: the setting "keyboard.height" plays one. */
export const currentKeyboard: Events['currentKeyboard'] = () => {
  const height = deviceSetting('keyboard.height', 0);
  return height > 0 ? { height, screenY: Dimensions.get('screen').height - height } : undefined;
};

export const onKeyboardChange: Events['onKeyboardChange'] = (listener) =>
  onDeviceEvent('setting:keyboard.height', () => listener(currentKeyboard()));
