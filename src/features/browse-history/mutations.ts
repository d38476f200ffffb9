/*
 * Binds the calls that record, delete and clear browse history to `useWrite`. The hooks spread one
 * set of shared options and then add their own call and failure message.
 */
import { useWrite } from '@/data/write';
import { getLogger } from '@/lib/logger';

import { clearHistory, deleteEntries, recordView } from './api';
import { browseHistoryKeys } from './queries';

const logger = getLogger('NETWORK');
/**
 * Spread first in the hooks, so an option written after it wins: `useRecordBrowse` lowers `logTo`
 * from error to warning that way.
 */
const historyWrite = {
  outdates: () => [browseHistoryKeys.lists()],
  opensSignIn: false,
  logTo: logger.error,
} as const;

/** Notes that the user looked at a product. It never bothers anybody when that fails. */
export const useRecordBrowse = () =>
  useWrite({
    ...historyWrite,
    repeatable: false,
    send: recordView,
    failureLog: 'Record browse history failed',
    logDetails: (productId) => ({ productId }),
    logTo: logger.warn,
  });

export const useDeleteBrowseHistory = () =>
  useWrite({
    ...historyWrite,
    repeatable: 'removal',
    send: deleteEntries,
    failureLog: 'Delete browse history failed',
  });

/** @later */
export const useClearBrowseHistory = () =>
  useWrite({
    ...historyWrite,
    repeatable: 'removal',
    send: clearHistory,
    failureLog: 'Clear browse history failed',
  });
