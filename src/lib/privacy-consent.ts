import { setClientDeviceMetadataEnabled } from './client-metadata';
import { storage, useStoredBoolean } from './storage';

const STORAGE_KEY = 'privacy-consent-accepted';

/**
 * Until the person has agreed, no outside SDK starts, nothing about the device leaves it, and
 * neither location nor clipboard is read.
 */
export const hasPrivacyConsent = () => storage.getBoolean(STORAGE_KEY) === true;

export const usePrivacyConsent = () => useStoredBoolean(STORAGE_KEY) === true;

export function acceptPrivacyConsent(): void {
  storage.set(STORAGE_KEY, true);
  setClientDeviceMetadataEnabled(true);
}
