import Constants from 'expo-constants';

type PushKeys = { appKey?: string; appSecret?: string };

const hasPushKeys = (plugin: unknown): plugin is [string, { android: PushKeys }] =>
  Array.isArray(plugin) &&
  typeof plugin[0] === 'string' &&
  plugin[0].includes('aliyun-push') &&
  typeof plugin[1]?.android === 'object';

/** From the app's manifest, where the build has put them. */
export function readPushKeys(): PushKeys {
  const plugins: unknown[] = Constants.expoConfig?.plugins ?? [];
  return plugins.find(hasPushKeys)?.[1].android ?? {};
}
