import { DeviceEventEmitter, Dimensions, NativeModules } from 'react-native';

test('a keyboard that grows while it is open is reported again', () => {
  // Stands in for the package's native half.
  NativeModules.KeyboardController = { addListener() {}, removeListeners() {} };
  const { onKeyboardChange } =
    jest.requireActual<typeof import('./keyboard-events')>('./keyboard-events');
  const heights: (number | undefined)[] = [];
  const stop = onKeyboardChange((keyboard) => heights.push(keyboard?.height));
  const { height: screen } = Dimensions.get('screen');
  const stand = (height: number) => ({ height, screenY: screen - height });
  DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: stand(280) });
  DeviceEventEmitter.emit('KeyboardController::keyboardWillShow', { height: 340 });
  DeviceEventEmitter.emit('keyboardDidHide', {});
  stop();
  DeviceEventEmitter.emit('KeyboardController::keyboardWillShow', { height: 300 });
  expect(heights).toEqual([280, 340, undefined]);
});
