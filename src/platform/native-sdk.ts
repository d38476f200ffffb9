import { requireOptionalNativeModule } from 'expo';
import { NativeEventEmitter, type NativeModule } from 'react-native';

export class MissingSdkError extends Error {
  constructor(name: string) {
    super(`This build has no native module ${name}`);
    this.name = 'MissingSdkError';
  }
}

/**
 * The native half of an outside SDK, whose operations are all asynchronous. The app also runs in a
 * build without it: then no event arrives, and every call fails and says what is missing.
 */
export function nativeSdk<Sdk extends object>(name: string): Sdk {
  const missing: ProxyHandler<Sdk> = {
    get: (_target, member) =>
      member === 'addListener'
        ? () => ({ remove: () => {} })
        : () => Promise.reject(new MissingSdkError(name)),
  };
  const sdk = requireOptionalNativeModule<Sdk & { __turboModule?: NativeModule }>(name);
  const plain = sdk?.__turboModule;
  // Expo wraps a plain module of React Native, and its wrapper cannot pass such a module's events on.
  if (plain) {
    const addListener: NativeEventEmitter['addListener'] = (event, listener) =>
      new NativeEventEmitter(plain).addListener(event, listener);
    return Object.assign(sdk, { addListener });
  }
  return sdk ?? new Proxy({} as Sdk, missing);
}

/** How an SDK tells of what happens on its side. */
export type SdkEvents<Events> = {
  addListener<Name extends keyof Events>(
    name: Name,
    listener: (event: Events[Name]) => void,
  ): { remove: () => void };
};
