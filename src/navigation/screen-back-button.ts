import { useIsFocused } from 'expo-router';

import { hasOpenOverlay } from '@/components/ui/open-overlays';
import { useBackButton } from '@/platform/back-button';

/** The back button for part of a screen. While anything lies above the screen, its presses go there. */
export const useScreenBackButton: typeof useBackButton = (onBack, enabled = true) =>
  useBackButton(() => !hasOpenOverlay() && onBack(), useIsFocused() && enabled);
