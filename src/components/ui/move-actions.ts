import { useLingui } from '@lingui/react';
import type { AccessibilityActionEvent } from 'react-native';

/**
 * For an entry of a list that fingers sort by dragging: with these actions, a screen reader moves it
 * by one place.
 */
export function useMoveActions<Item>(
  list: readonly Item[],
  index: number,
  onMove: (list: Item[]) => void,
) {
  const { _ } = useLingui();
  const accessibilityActions = [
    { name: 'up', label: _('d8UjNU' /* Move up */), to: index - 1 },
    { name: 'down', label: _('rz52iH' /* Move down */), to: index + 1 },
  ].filter(({ to }) => to in list);
  const onAccessibilityAction = ({ nativeEvent }: AccessibilityActionEvent) => {
    const action = accessibilityActions.find(({ name }) => name === nativeEvent.actionName);
    if (!action) return;
    const moved = list.filter((_item, place) => place !== index);
    moved.splice(action.to, 0, list[index]!);
    onMove(moved);
  };
  return { accessibilityActions, onAccessibilityAction };
}
