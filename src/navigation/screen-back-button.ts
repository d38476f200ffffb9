import { useIsFocused } from 'expo-router';

import { useBackButton } from '@/platform/back-button';

/** The back button for part of a screen. While another screen lies above, its presses go there. */
export const useScreenBackButton: typeof useBackButton = (onBack, enabled = true) =>
  useBackButton(onBack, useIsFocused() && enabled);
