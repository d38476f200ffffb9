/*
 * Shows sheet headers with the title at the start or in the middle, with a description, a larger
 * cross and a long title, all on one card.
 */
import { View } from 'react-native';

import { SheetHeader } from '@/components/ui/sheet-header';
import { LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Goes to the headers that show a cross. "Without a cross" leaves onClose out, which apart from
 * the title is its one difference from "In the middle".
 */
const doNothing = () => {};

export function SheetHeaderStates() {
  return (
    <View className="gap-5 rounded-card bg-card py-4">
      <State name="At the start">
        <SheetHeader onClose={doNothing} title="Share" />
      </State>
      <State name="In the middle">
        <SheetHeader align="center" onClose={doNothing} title="Size chart" />
      </State>
      <State name="Without a cross">
        <SheetHeader align="center" title="Choose an account" />
      </State>
      <State name="With a second line">
        <SheetHeader
          description="Your work will appear among its posts"
          onClose={doNothing}
          title="Choose a community"
        />
      </State>
      <State name="With a larger cross">
        <SheetHeader crossSize={22} onClose={doNothing} title="On the product" />
      </State>
      <State name="A long title">
        <SheetHeader onClose={doNothing} title={LONG_ENGLISH} />
      </State>
    </View>
  );
}
