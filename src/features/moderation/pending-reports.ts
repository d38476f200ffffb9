import { useEffect } from 'react';

import { FEATURES } from '@/lib/feature-switches';
import { getLogger } from '@/lib/logger';

import { submitReportGateway } from './api';
import { useModerationStore } from './moderation-store';
import { reportInputSchema } from './schema';

const logger = getLogger('MODERATION');

/** Once for each start of the app, also when its providers are mounted anew. */
let hasDrained = false;

/** Sends the reports that were written while the server took none. */
export function useDrainPendingReports(): void {
  useEffect(() => {
    if (hasDrained || !FEATURES.moderationApiEnabled) return;
    hasDrained = true;
    let isCancelled = false;
    void drainPendingReports(() => isCancelled);
    return () => {
      isCancelled = true;
    };
  }, []);
}

export async function drainPendingReports(isCancelled = () => false): Promise<void> {
  const { pendingReports, drainReport } = useModerationStore.getState();
  if (pendingReports.length === 0) return;
  logger.info(`Draining ${pendingReports.length} pending reports`);
  for (const pending of pendingReports) {
    if (isCancelled()) return;
    const { clientId } = pending;
    try {
      await submitReportGateway(reportInputSchema.parse(pending), clientId);
      drainReport(clientId);
    } catch (error) {
      const details = { clientId, error: String(error) };
      logger.warn('Drain pending report failed; will retry next launch', details);
    }
  }
}
