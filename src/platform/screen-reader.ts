import { AccessibilityInfo, type HostInstance, TextInput } from 'react-native';

/**
 * Takes the screen reader to what has come up, and it reads the name. Where the user can already
 * write in there, it stays with the field.
 */
export function moveScreenReaderTo(view: HostInstance): void {
  const field = TextInput.State.currentlyFocusedInput();
  if (!field || !view.contains(field)) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}
