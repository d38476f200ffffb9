/*
 * Shows rows for picking one option out of several, and rows that set a label against a value. The
 * choice rows appear once as a fixed pair with logos and then as three live groups that differ in
 * their mark, its place and their look. Each live group remembers its own choice, so a press in
 * one leaves the others as they are.
 */
import { CreditCardIcon } from 'phosphor-react-native/src/icons/CreditCard';
import { useState } from 'react';
import { View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { ChoiceRow, type ChoiceRowProps } from '@/components/ui/choice-row';
import { Icon } from '@/components/ui/icon';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { PriceText } from '@/components/ui/price-text';
import { WechatIcon } from '@/components/ui/wechat-icon';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * The parameter is the whole set of appearance props, so `look.look` is the look of the rows.
 * Cards stand apart with gaps, while other looks share one rounded surface that clips the rows at
 * its corners. The set is spread last and therefore wins over props written before it.
 */
function Reasons(look: Pick<ChoiceRowProps, 'mark' | 'markAt' | 'look'>) {
  // Has to equal one of the listed reasons, or the group starts with nothing selected. The reason
  // texts also serve as keys, so they must differ from each other.
  const [chosen, setChosen] = useState('The print is faulty');
  return (
    <View
      className={look.look === 'card' ? 'gap-2' : 'overflow-hidden rounded-card-compact bg-card'}
      role="radiogroup"
    >
      {['The print is faulty', 'Wrong size', LONG_ENGLISH].map((reason) => (
        <ChoiceRow
          key={reason}
          label={reason}
          onPress={() => setChosen(reason)}
          selected={reason === chosen}
          {...look}
        />
      ))}
      <ChoiceRow disabled label="Not available" selected={false} {...look} />
    </View>
  );
}

export function ChoiceRowStates() {
  return (
    <>
      <State name="Circles at the end, with logos and more">
        <View className="overflow-hidden rounded-card-compact bg-card" role="radiogroup">
          <ChoiceRow
            label="WeChat Pay"
            leading={<Icon as={WechatIcon} className="text-channel-wechat" size={24} />}
            selected
          />
          <ChoiceRow
            description="Lin · **** 4821"
            label="Bank card"
            leading={<Icon as={CreditCardIcon} className="text-channel-bank" size={24} />}
            selected={false}
          >
            <Badge variant="secondary">
              <Badge.Label>Default</Badge.Label>
            </Badge>
          </ChoiceRow>
        </View>
      </State>
      <State name="Circles at the start">
        <Reasons markAt="start" />
      </State>
      <State name="A tick">
        <Reasons mark="tick" />
      </State>
      <State name="Cards">
        <Reasons look="card" mark="tick" />
      </State>
    </>
  );
}

/**
 * A value can be plain text or an element, such as the price in the last row.
 */
export function LabelValueRowStates() {
  return (
    <View className="gap-2 rounded-card-compact bg-card p-4">
      <LabelValueRow label="Goods">¥128.00</LabelValueRow>
      <LabelValueRow label="Order number" selectable>
        2026 0412 8831 0042
      </LabelValueRow>
      <LabelValueRow label={LONG_ENGLISH}>{LONG_CHINESE}</LabelValueRow>
      <LabelValueRow label="To pay">
        <PriceText amount="128.00" size="lg" smallDecimals />
      </LabelValueRow>
    </View>
  );
}
