/*
 * Shows action lists in three settings: a mix of row options, a single row, and texts that are too
 * long for one line. The rows are plain data objects given to `ActionList`, and none has a press
 * handler, so the samples are there to be looked at.
 */
import { PaletteIcon } from 'phosphor-react-native/src/icons/Palette';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';

import { ActionList } from '@/components/ui/action-list';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Ids differ within each list. The disabled and busy rows are fixed in that state, and the busy
 * one also has the danger tone, so the two can be seen combined.
 */
export function ActionListStates() {
  return (
    <>
      <State name="Icons, values, danger, disabled and busy">
        <ActionList
          items={[
            { id: 'value', icon: PaletteIcon, title: 'Appearance', trailingText: 'Dark' },
            { id: 'plain', title: 'No icon, no caret', disclosure: false },
            { id: 'disabled', icon: PaletteIcon, title: 'Disabled', disabled: true },
            { id: 'danger', icon: TrashIcon, title: 'Delete', tone: 'danger' },
            { id: 'busy', icon: TrashIcon, title: 'Busy', tone: 'danger', pending: true },
          ]}
        />
      </State>
      <State name="One row">
        <ActionList items={[{ id: 'only', title: 'Only row' }]} />
      </State>
      <State name="Long texts">
        <ActionList
          items={[
            { id: 'en', icon: PaletteIcon, title: LONG_ENGLISH, trailingText: LONG_ENGLISH },
            { id: 'zh', icon: PaletteIcon, title: LONG_CHINESE },
          ]}
        />
      </State>
    </>
  );
}
