import { Palette } from 'phosphor-react-native/src/icons/Palette';
import { Trash } from 'phosphor-react-native/src/icons/Trash';

import { ActionList } from '../../action-list';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

export function ActionListStates() {
  return (
    <>
      <State name="Icons, values, danger and disabled">
        <ActionList
          items={[
            { id: 'value', icon: Palette, title: 'Appearance', trailingText: 'Dark' },
            { id: 'plain', title: 'No icon, no caret', disclosure: false },
            { id: 'disabled', icon: Palette, title: 'Disabled', disabled: true },
            { id: 'danger', icon: Trash, title: 'Delete', tone: 'danger' },
          ]}
        />
      </State>
      <State name="One row">
        <ActionList items={[{ id: 'only', title: 'Only row' }]} />
      </State>
      <State name="Long texts">
        <ActionList
          items={[
            { id: 'en', icon: Palette, title: LONG_ENGLISH, trailingText: LONG_ENGLISH },
            { id: 'zh', icon: Palette, title: LONG_CHINESE },
          ]}
        />
      </State>
    </>
  );
}
