/*
 * Checks that the row's scroll gesture blocks the pager gesture it is given, and still does after
 * its screen was covered and shown again.
 */
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { getByGestureTestId } from 'react-native-gesture-handler/jest-utils';

import { renderCoverable } from '../../../../tests/support/covered-screen';
import { SideScroller } from './side-scroller';

test('a drag along the row turns no page, also after a look at another tab', async () => {
  const pages = Gesture.Native();
  const { coverAndShow } = await renderCoverable(
    <GestureDetector gesture={pages}>
      <View>
        <SideScroller pagerNativeGesture={pages} />
      </View>
    </GestureDetector>,
  );
  // Reads the config anew at each call, so the second expectation sees the state after
  // coverAndShow.
  const blocked = () => getByGestureTestId('side-scroller').config.blocksHandlers;
  expect(blocked()).toEqual([pages.handlerTag]);
  await coverAndShow();
  expect(blocked()).toEqual([pages.handlerTag]);
});
