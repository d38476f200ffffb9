import { renderHook } from '@testing-library/react-native';
import type { AccessibilityActionEvent } from 'react-native';

import { DataProviders } from '../../../tests/support/data-providers';
import { useMoveActions } from './move-actions';

test.each([
  ['the first entry moves down', 0, ['down'], 'down', 'bac'],
  ['one in the middle moves up', 1, ['up', 'down'], 'up', 'bac'],
  ['the last one moves up', 2, ['up'], 'up', 'acb'],
  ['another action moves nothing', 2, ['up'], 'activate', undefined],
])('%s', async (_case, index, offered, actionName, expected) => {
  const onMove = jest.fn();
  const list = ['a', 'b', 'c'];
  const { result } = await renderHook(() => useMoveActions(list, index, onMove), {
    wrapper: DataProviders,
  });
  const { accessibilityActions, onAccessibilityAction } = result.current;
  expect(accessibilityActions.map(({ name }) => name)).toEqual(offered);
  onAccessibilityAction({ nativeEvent: { actionName } } as AccessibilityActionEvent);
  expect(onMove.mock.calls[0]?.[0].join('')).toBe(expected);
});
