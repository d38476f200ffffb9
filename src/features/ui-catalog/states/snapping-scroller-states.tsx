/*
 * Shows a snapping scroller twice: sideways with one picture at a time, and upright as a wheel of
 * twelve months. Each reports an index counted from 0, which is kept in state and shown plus one.
 * The pictures can also be moved from outside, by a button that calls scrollToIndex through a ref.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Image } from '@/components/ui/image';
import { SnappingScroller, type SnappingScrollerHandle } from '@/components/ui/snapping-scroller';
import { Typography } from '@/components/ui/typography';
import { sampleWork } from './sample-pictures';
import { State } from './state-section';

/**
 * Both the item size and the scroller's width, so one picture fills it. With the height of 160
 * this makes the ratio of 1.5 that sampleWork is asked for.
 */
const PICTURE = 240;
/**
 * The wheel is three rows high, 120, and its edge inset is one row, the space the first and last
 * month need to reach the middle.
 */
const ROW = 40;

export function SnappingScrollerStates() {
  // Null until the scroller is mounted, hence the optional call in the button.
  const pictures = useRef<SnappingScrollerHandle>(null);
  // Starts at the same 1 as initialIndex, so the text agrees with the scroller before the first
  // rest. Change the two together.
  const [picture, setPicture] = useState(1);
  const [month, setMonth] = useState(0);
  return (
    <>
      <State name="One picture at a time">
        <SnappingScroller
          ref={pictures}
          initialIndex={1}
          itemSize={PICTURE}
          onRest={setPicture}
          style={{ width: PICTURE, height: 160 }}
          className="rounded-media"
          testID="pictures"
        >
          {[1, 2, 3, 4].map((number) => (
            <Image
              key={number}
              source={sampleWork(number, 1.5)}
              imageDelivery="card"
              className="size-full"
            />
          ))}
        </SnappingScroller>
        <View className="flex-row items-center gap-3">
          <Button size="sm" variant="secondary" onPress={() => pictures.current?.scrollToIndex(3)}>
            To the last
          </Button>
          <Typography type="body-sm">Rests on {picture + 1}</Typography>
        </View>
      </State>
      <State name="A wheel">
        <View className="flex-row items-center gap-6">
          <SnappingScroller
            edgeInset={ROW}
            itemSize={ROW}
            onIndexChange={setMonth}
            paging={false}
            style={{ width: 80, height: ROW * 3 }}
            testID="wheel"
            vertical
          >
            {Array.from({ length: 12 }, (_month, index) => (
              <View key={index} className="flex-1 items-center justify-center">
                <Typography weight={index === month ? 'bold' : 'normal'}>{index + 1}</Typography>
              </View>
            ))}
          </SnappingScroller>
          <Typography type="body-sm">Month {month + 1}</Typography>
        </View>
      </State>
    </>
  );
}
