import { Image } from 'expo-image';

import { hasOpenDesign } from '@/features/quick-design/open-design';
import { emptyDisposableFolders } from '@/lib/disposable-folders';
import { isRestartHeld } from '@/lib/restart-hold';

/**
 * Makes room on the phone. Pictures of what the user is working on stay: a design that is open, or
 * anything else that a restart would lose.
 */
export async function clearCache(): Promise<void> {
  if (!hasOpenDesign() && !isRestartHeld()) emptyDisposableFolders();
  await Promise.all([Image.clearMemoryCache(), Image.clearDiskCache()]);
}
