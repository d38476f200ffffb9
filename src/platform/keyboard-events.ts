import { Keyboard } from 'react-native';

/** Where the on-screen keyboard stands, in dp of the whole screen. */
export type KeyboardCoordinates = { screenY: number; height: number };

/** One that floats, or belongs to the other half of a split screen, covers nothing of the app. */
const covering = (keyboard: KeyboardCoordinates | undefined) =>
  keyboard && keyboard.height > 0 ? keyboard : undefined;

export const currentKeyboard = () => covering(Keyboard.metrics());

/** Reports the keyboard once it stands or changes its height, and nothing once it is gone. */
export function onKeyboardChange(
  listener: (keyboard: KeyboardCoordinates | undefined) => void,
): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', (event) => listener(covering(event.endCoordinates))),
    Keyboard.addListener('keyboardDidHide', () => listener(undefined)),
  ];
  return () => subscriptions.forEach((subscription) => subscription.remove());
}
