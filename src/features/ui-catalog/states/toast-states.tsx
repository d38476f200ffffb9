/*
 * Draws one small button for each entry of a table that pairs a text with the function a press
 * runs. A new toast case needs only a new entry there.
 */
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { showComingSoon, showError, showToast } from '@/components/ui/toast';
import { LONG_ENGLISH } from './long-texts';

/**
 * The order here is the order of the buttons, and the arrows hold each toast back until its button
 * is pressed.
 */
const TOASTS = {
  'Success toast': () => showToast('Saved'),
  'Error toast': () => showError('Save failed, please try again'),
  'Info toast': () => showToast({ text: 'Tasks ahead: 3', preset: 'info' }),
  'Toast with its own icon': () => showToast({ text: 'Liked', icon: HeartIcon }),
  'Toast without an icon': showComingSoon,
  'Long toast': () => showToast({ text: `${LONG_ENGLISH}. ${LONG_ENGLISH}`, duration: 4000 }),
};

export function ToastStates() {
  return (
    <View className="flex-row flex-wrap gap-2">
      {Object.entries(TOASTS).map(([name, show]) => (
        <Button key={name} onPress={show} size="sm" variant="secondary">
          {name}
        </Button>
      ))}
    </View>
  );
}
