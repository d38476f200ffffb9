/** Will register this device for push messages; it does not receive any yet. */
export async function initAliyunPushSdk(): Promise<boolean> {
  return false;
}

/** Will keep the push account of this device with whoever is signed in. */
export function usePushAccountSync(): void {}
