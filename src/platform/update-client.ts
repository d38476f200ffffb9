import { requireOptionalNativeModule } from 'expo';
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';

import { MissingSdkError } from './native-sdk';

type BundleInfo = { id: string; status: string; shouldForceUpdate: boolean };

/** A newer bundle of screens and logic. `updateBundle` downloads it and lays it ready. */
export type BundleUpdate = BundleInfo & { updateBundle: () => Promise<boolean> };

type Headers = Record<string, string>;

/**
 * What the native client offers. It lays a bundle ready only after it has checked the bundle's
 * signature with the certificate that is part of the build, and runs it from the next start on.
 */
type NativeClient = {
  checkForUpdate(
    options: { updateStrategy: 'fingerprint' },
    request: { baseUrl: string; headers: Headers },
  ): Promise<BundleInfo | null>;
  updateBundle(id: string, request: { headers: Headers }): Promise<boolean>;
  isUpdateDownloaded(): boolean;
  reload(): Promise<void>;
};

const NAME = 'ParveloUpdates';
const native = requireOptionalNativeModule<NativeClient>(NAME);

let serverUrl = '';
let buildHeaders = (): Headers => ({});

function client(): NativeClient {
  if (!native) throw new MissingSdkError(NAME);
  return native;
}

/** Replaces the app's screens and logic without a new installation. */
export const updateClient = {
  configure: (options: { baseUrl: string }): void => {
    serverUrl = options.baseUrl;
  },
  setRequestHeaders: (build: () => Headers): void => {
    buildHeaders = build;
  },

  async checkForUpdate(options: { updateStrategy: 'fingerprint' }): Promise<BundleUpdate | null> {
    const request = { baseUrl: serverUrl, headers: buildHeaders() };
    const update = await client().checkForUpdate(options, request);
    if (!update) return null;
    const updateBundle = () => client().updateBundle(update.id, { headers: buildHeaders() });
    return { ...update, updateBundle };
  },
  isUpdateDownloaded: (): boolean => native?.isUpdateDownloaded() ?? false,
  /** Restarts the app's scripts, with the bundle that lies ready. */
  reload: async (): Promise<void> => client().reload(),

  getAppVersion: (): string | null => nativeApplicationVersion,
  getBuildVersion: (): string | null => nativeBuildVersion,
};
