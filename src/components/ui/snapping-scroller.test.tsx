/*
 * Checks that a scroll asked for in code ends with exactly one report of rest, also when the
 * platform sends no event for it. No native scrolling happens here, so the tests fire layout,
 * momentum and content size events themselves, or set the position directly. Pages are 100 wide,
 * so offset 200 is index 2.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { ScrollView, View } from 'react-native';
import { makeMutable, type SharedValue } from 'react-native-reanimated';

import { SnappingScroller, type SnappingScrollerHandle } from './snapping-scroller';

/** Pages of 100 dp, with a way to scroll them and what they have told about their rests. */
async function drawPages(count: number, progress?: SharedValue<number>) {
  const scroller = createRef<SnappingScrollerHandle>();
  const onRest = jest.fn();
  await render(
    <SnappingScroller
      ref={scroller}
      itemSize={100}
      onRest={onRest}
      progress={progress}
      testID="pages"
    >
      {Array.from({ length: count }, (_page, index) => (
        <View key={index} />
      ))}
    </SnappingScroller>,
  );
  // The async `act` lets the updates that follow a scroll settle before the next expectation.
  const scrollTo = (index: number) => act(async () => scroller.current?.scrollToIndex(index));
  return { onRest, scrollTo };
}

test('a scroll whose way is cut short by a first layout still ends', async () => {
  const { onRest, scrollTo } = await drawPages(3);
  await scrollTo(2);
  expect(onRest).not.toHaveBeenCalled();
  const layout = { x: 0, y: 0, width: 100, height: 50 };
  // The first layout with a width makes the scroller jump to the item it was heading for. That
  // cuts the glide short, so it must report the rest itself.
  await fireEvent(screen.getByTestId('pages'), 'layout', { nativeEvent: { layout } });
  expect(onRest.mock.calls).toEqual([[2]]);
});

test('a scroll that is asked for again where it has just arrived ends there', async () => {
  const progress = makeMutable(0);
  const { onRest, scrollTo } = await drawPages(2, progress);
  await scrollTo(1);
  // Stands in for the content's arrival, without the event that would end the scroll. The second
  // request finds no distance left and the same target, so it reports at once.
  progress.set(1);
  expect(onRest).not.toHaveBeenCalled();
  await scrollTo(1);
  expect(onRest.mock.calls).toEqual([[1]]);
});

test('a scroll that is called back before it has left ends where the content rests', async () => {
  const { onRest, scrollTo } = await drawPages(2);
  await scrollTo(1);
  // The position is still 0, but the scroll is heading for 1, so this does not count as being
  // there already. It becomes a new glide, which ends with the momentum event.
  await scrollTo(0);
  expect(onRest).not.toHaveBeenCalled();
  const nativeEvent = { contentOffset: { x: 0, y: 0 } };
  await fireEvent(screen.getByTestId('pages'), 'momentumScrollEnd', { nativeEvent });
  expect(onRest.mock.calls).toEqual([[0]]);
});

test('where there was no room yet for the way, it is gone once there is', async () => {
  const { scrollTo } = await drawPages(3);
  const move = jest.spyOn(ScrollView.prototype, 'scrollTo');
  await scrollTo(2);
  const nativeEvent = { contentOffset: { x: 200, y: 0 } };
  // Ends the glide, so that the scroller now rests on item 2.
  await fireEvent(screen.getByTestId('pages'), 'momentumScrollEnd', { nativeEvent });
  move.mockClear();
  // Once the content has grown to 300, the resting item is scrolled to again, to 2 × 100 and
  // without animation. The mock was cleared just before, so only this call counts.
  await fireEvent(screen.getByTestId('pages'), 'contentSizeChange', 300, 50);
  expect(move.mock.calls).toEqual([[{ x: 200, animated: false }]]);
});
