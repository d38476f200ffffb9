import { useEffect, useRef } from 'react';

import { getLogger } from '@/lib/logger';

import { useRouteParams } from './route-params';

const logger = getLogger('LAUNCH');

/** Notes once that a screen was opened from outside the app, and with what. */
export function useDeepLinkOpenTracking(
  target: string,
  params: Record<string, string | undefined>,
): void {
  const { _open } = useRouteParams();
  const details = JSON.stringify(params);
  const isTracked = useRef(false);
  useEffect(() => {
    const known = JSON.parse(details) as Record<string, string>;
    if (isTracked.current || _open !== '1' || !Object.values(known).every(Boolean)) return;
    isTracked.current = true;
    logger.info('app launched from deeplink', { target, ...known });
  }, [_open, target, details]);
}
