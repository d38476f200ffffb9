import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';

import { useViewerId } from '@/data/session';
import { getLogger } from '@/lib/logger';

import { abortAfterSalesRequests } from './api';
import { clearEvidenceFiles } from './evidence-files';
import { afterSalesKeys } from './queries';

const logger = getLogger('STORAGE');

/**
 * At a change of user, ends and deletes what the former one had open here. Applications that still
 * wait to be confirmed stay on the phone until their user is back.
 */
export function AfterSalesSessionBoundary() {
  const queryClient = useQueryClient();
  const viewerId = useViewerId();
  const settled = useRef<string | null | undefined>(undefined);
  useEffect(() => {
    if (viewerId === undefined || viewerId === settled.current) return;
    if (settled.current !== undefined) abortAfterSalesRequests(viewerId);
    settled.current = viewerId;

    const ofOthers = {
      queryKey: afterSalesKeys.all,
      predicate: ({ queryKey }: { queryKey: readonly unknown[] }) => queryKey[1] !== viewerId,
    };
    void queryClient.cancelQueries(ofOthers);
    queryClient.removeQueries(ofOthers);
    try {
      clearEvidenceFiles();
    } catch (error) {
      logger.warn('Unable to clear temporary after-sales evidence', error);
    }
  }, [queryClient, viewerId]);
  return null;
}
