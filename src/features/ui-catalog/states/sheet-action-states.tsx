/*
 * Shows sheet actions that are plain, explained by a description, dangerous, pending and disabled.
 */
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { View } from 'react-native';

import { SheetAction } from '@/components/ui/sheet-action';

/**
 * No action gets a press handler and no state is held, so pending and disabled stay as they are
 * written here.
 */
export function SheetActionStates() {
  return (
    <View className="rounded-card bg-card py-2">
      <SheetAction icon={SparkleIcon} label="Recreate" />
      <SheetAction
        description="Make another one from the same template"
        icon={SparkleIcon}
        label="Recreate"
      />
      <SheetAction icon={TrashIcon} label="Delete" tone="danger" />
      <SheetAction icon={TrashIcon} label="Delete" pending tone="danger" />
      <SheetAction disabled icon={SparkleIcon} label="Not available" />
    </View>
  );
}
