import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { View } from 'react-native';
import { makeMutable } from 'react-native-reanimated';

import { SnappingScroller, type SnappingScrollerHandle } from './snapping-scroller';

test('a scroll whose way is cut short by a first layout still ends', async () => {
  const scroller = createRef<SnappingScrollerHandle>();
  const onRest = jest.fn();
  await render(
    <SnappingScroller ref={scroller} itemSize={100} onRest={onRest} testID="pages">
      <View />
      <View />
      <View />
    </SnappingScroller>,
  );
  await act(async () => scroller.current?.scrollToIndex(2));
  expect(onRest).not.toHaveBeenCalled();
  const layout = { x: 0, y: 0, width: 100, height: 50 };
  await fireEvent(screen.getByTestId('pages'), 'layout', { nativeEvent: { layout } });
  expect(onRest.mock.calls).toEqual([[2]]);
});

test('a scroll that is asked for again where it has just arrived ends there', async () => {
  const scroller = createRef<SnappingScrollerHandle>();
  const onRest = jest.fn();
  const progress = makeMutable(0);
  await render(
    <SnappingScroller ref={scroller} itemSize={100} onRest={onRest} progress={progress}>
      <View />
      <View />
    </SnappingScroller>,
  );
  await act(async () => scroller.current?.scrollToIndex(1));
  progress.set(1);
  expect(onRest).not.toHaveBeenCalled();
  await act(async () => scroller.current?.scrollToIndex(1));
  expect(onRest.mock.calls).toEqual([[1]]);
});

test('a scroll that is called back before it has left ends where the content rests', async () => {
  const scroller = createRef<SnappingScrollerHandle>();
  const onRest = jest.fn();
  await render(
    <SnappingScroller ref={scroller} itemSize={100} onRest={onRest} testID="pages">
      <View />
      <View />
    </SnappingScroller>,
  );
  await act(async () => scroller.current?.scrollToIndex(1));
  await act(async () => scroller.current?.scrollToIndex(0));
  expect(onRest).not.toHaveBeenCalled();
  const nativeEvent = { contentOffset: { x: 0, y: 0 } };
  await fireEvent(screen.getByTestId('pages'), 'momentumScrollEnd', { nativeEvent });
  expect(onRest.mock.calls).toEqual([[0]]);
});
