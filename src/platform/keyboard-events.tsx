import { Dimensions, Keyboard, TurboModuleRegistry } from 'react-native';

/** Where the on-screen keyboard stands, in dp of the whole screen. */
export type KeyboardCoordinates = { screenY: number; height: number };

type Controller = Pick<
  typeof import('react-native-keyboard-controller'),
  'KeyboardController' | 'KeyboardControllerView' | 'KeyboardEvents'
>;

/**
 * React Native tells only of its coming and going, not of a taller one for emoji. An update over the
 * air can reach a build without the package's native half, where loading it fails. Its entry would
 * load all of its components at the start.
 */
/* eslint-disable @typescript-eslint/no-require-imports */
const controller: Controller | null = TurboModuleRegistry.get('KeyboardController')
  ? {
      ...require('react-native-keyboard-controller/src/bindings'),
      ...require('react-native-keyboard-controller/src/module'),
    }
  : null;
/* eslint-enable @typescript-eslint/no-require-imports */

/** One that floats, or belongs to the other half of a split screen, covers nothing of the app. */
const covering = (keyboard: KeyboardCoordinates | undefined) =>
  keyboard && keyboard.height > 0 ? keyboard : undefined;

const withHeight = ({ height }: { height: number }) =>
  covering({ height, screenY: Dimensions.get('screen').height - height });

export function currentKeyboard(): KeyboardCoordinates | undefined {
  if (!Keyboard.isVisible()) return undefined;
  const grown = controller && withHeight(controller.KeyboardController.state());
  return grown ?? covering(Keyboard.metrics());
}

/** Reports the keyboard once it stands or changes its height, and nothing once it is gone. */
export function onKeyboardChange(
  listener: (keyboard: KeyboardCoordinates | undefined) => void,
): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', (event) => listener(covering(event.endCoordinates))),
    Keyboard.addListener('keyboardDidHide', () => listener(undefined)),
    controller?.KeyboardEvents.addListener('keyboardWillShow', (event) =>
      listener(withHeight(event)),
    ),
  ];
  return () => subscriptions.forEach((subscription) => subscription?.remove());
}

/** Stands once in the app, and lets the system tell how high the keyboard is. */
export const KeyboardSensor = () =>
  controller && (
    <controller.KeyboardControllerView
      enabled
      navigationBarTranslucent
      pointerEvents="none"
      preserveEdgeToEdge
      statusBarTranslucent
      style={{ position: 'absolute' }}
    />
  );
