import { nativeApplicationVersion } from 'expo-application';

import { deviceWords } from '@/platform/device-words';

const HEADER = 'User-Agent';

let mayNameDevice = false;

/** Nothing about the device leaves it before the user has agreed to the privacy policy. */
export function setClientDeviceMetadataEnabled(enabled: boolean): void {
  mayNameDevice = enabled;
}

/** Gives back the same kind of headers with this app's name added; the given ones stay as they are. */
export function withClientUserAgent<Given extends Headers | Record<string, string>>(
  headers: Given,
): Given {
  if (!(headers instanceof Headers)) return { ...headers, [HEADER]: userAgent() };
  const copy = new Headers(headers);
  copy.set(HEADER, userAgent());
  return copy as Given;
}

/** What an update client offers: headers that are built anew for each of its requests. */
export type UpdateRequests = { setRequestHeaders: (build: () => Record<string, string>) => void };

export function configureClientUpdateMetadata(updateClient: UpdateRequests): void {
  updateClient.setRequestHeaders(() => withClientUserAgent({}));
}

function userAgent(): string {
  const app = `Parvelo/${nativeApplicationVersion ?? 'web'}`;
  if (!mayNameDevice) return app;
  // A header with any other character, such as a Chinese model name, would fail the request.
  const text = deviceWords()
    .join('; ')
    .replace(/[^ -~]/g, '?');
  return `${app} (${text})`;
}
