import { requireOptionalNativeModule } from 'expo';
import { File } from 'expo-file-system';

export type Intent = { action: string; data: string; type?: string; flags: number };

type IntentLauncher = {
  startActivity(action: string, params: Omit<Intent, 'action'>): Promise<unknown>;
};

// The package's own script fails when it is loaded in a build without its native half.
const launcher = requireOptionalNativeModule<IntentLauncher>('ExpoIntentLauncher');

/** The system's installer; null in a build that cannot open it. */
export const apkInstaller = launcher && {
  /** The address under which other apps may read a file of ours. */
  contentUri: (fileUri: string): string => new File(fileUri).contentUri,
  /** Resolves when the user comes back, and fails when no app takes the intent. */
  start: async ({ action, ...params }: Intent): Promise<void> => {
    await launcher.startActivity(action, params);
  },
};
