import { useNavigation, useRoute } from 'expo-router/react-navigation';

import { returnPathWith } from './return-path';

type RouteParams = Record<string, string | undefined>;

/**
 * The parameters of this screen's route, each as one text or none. The router's own hook decodes
 * them a second time, which damages every value with an encoded character in it.
 */
export function useRouteParams(): RouteParams {
  const params = useRoute().params as Record<string, unknown> | undefined;
  return Object.fromEntries(
    Object.entries(params ?? {}).map(([name, value]) => {
      const single = Array.isArray(value) ? value[0] : value;
      return [name, typeof single === 'string' ? single : undefined];
    }),
  );
}

/** The path of this screen with all of its parameters, to come back to after signing in. */
export function useOwnPath(): string {
  const { name } = useRoute();
  const params = useRouteParams();
  const isInPath = (key: string) => name.includes(`[${key}]`);
  const path = name
    .replace(/\/index$/, '')
    .replace(/\[(\w+)\]/g, (_place, key: string) => encodeURIComponent(params[key] ?? ''));
  const others = Object.entries(params).filter(([key]) => !isInPath(key));
  return returnPathWith(`/${path}`, Object.fromEntries(others));
}

/** Removes a parameter once it has done its work, so that it does not do it again. */
export function useClearRouteParam(): (name: string) => void {
  const navigation = useNavigation<{ setParams: (params: Record<string, undefined>) => void }>();
  // The router's `setParams` throws in a first effect after a cold link; this one does not.
  return (name) => navigation.setParams({ [name]: undefined });
}
