/*
 * Shows one-line and multi-line text fields, empty, filled, invalid and disabled. Most fields keep
 * their own text and are given at most a starting value. The disabled ones with text have a fixed
 * `value`, which needs no change handler because they cannot be edited.
 */
import { useState } from 'react';

import { Input, Textarea } from '@/components/ui/input';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

export function InputStates() {
  // Belongs to the growing text area alone. That field is controlled, so what is typed has to come
  // back through `onChangeText`, or the new text would not stay.
  const [text, setText] = useState('');
  return (
    <>
      <State name="Empty, filled, long, invalid, disabled">
        <Input accessibilityLabel="Empty" placeholder="Placeholder" />
        <Input accessibilityLabel="Filled" defaultValue="Parvelo" />
        <Input accessibilityLabel="Long" defaultValue={LONG_ENGLISH} />
        <Input accessibilityLabel="Invalid" defaultValue="Parvelo" isInvalid />
        <Input accessibilityLabel="Disabled" editable={false} value="Parvelo" />
      </State>
      <State name="Secondary, tall">
        <Input
          accessibilityLabel="Secondary"
          className="h-12!"
          placeholder="Placeholder"
          variant="secondary"
        />
      </State>
      <State name="Three lines high, whatever it holds">
        <Textarea accessibilityLabel="Fixed" defaultValue={LONG_CHINESE} numberOfLines={3} />
      </State>
      <State name="As high as its text">
        <Textarea
          accessibilityLabel="Growing"
          heightMode="content"
          onChangeText={setText}
          placeholder="Type several lines"
          value={text}
        />
      </State>
      <State name="Several lines, invalid and disabled">
        <Textarea accessibilityLabel="Invalid text" isInvalid numberOfLines={2} />
        <Textarea
          accessibilityLabel="Disabled text"
          editable={false}
          numberOfLines={2}
          value="Parvelo"
        />
      </State>
    </>
  );
}
