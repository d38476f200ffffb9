/*
 * Shows one sheet row in five states on a card: usual, with a long description, disabled,
 * dangerous, and dangerous while pending.
 */
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { View } from 'react-native';

import { SheetRow } from '@/components/ui/sheet-row';
import { LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * All five rows share this handler, so they differ only in their other props, and a press changes
 * nothing here.
 */
const nothing = () => {};

export const SheetRowStates = () => (
  <State name="Usual, explained, off, dangerous, busy">
    <View className="rounded-card bg-card">
      <SheetRow icon={SparkleIcon} label="Make another" onPress={nothing} />
      <SheetRow description={LONG_ENGLISH} icon={SparkleIcon} label="Recreate" onPress={nothing} />
      <SheetRow disabled icon={SparkleIcon} label="Not now" onPress={nothing} />
      <SheetRow icon={TrashIcon} label="Delete" onPress={nothing} tone="danger" />
      <SheetRow icon={TrashIcon} label="Deleting" onPress={nothing} pending tone="danger" />
    </View>
  </State>
);
