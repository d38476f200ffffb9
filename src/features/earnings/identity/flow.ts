// eslint-disable-next-line no-restricted-imports -- it waits for a person, and guards each call
import { useMutation } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { recoverSession, trackAccount, trackViewer } from '@/data/session';
import { refreshQueries, sendUntilAnswered } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { apiErrorMessage, isApiErrorCode, isUnauthorizedError } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';
import { holdRestart } from '@/lib/restart-hold';
import { deleteFile } from '@/platform/files';
import { kyc, type KycVerifyResult } from '@/platform/kyc';
import { KycResultCode } from '@/platform/kyc-codes';

import { earningsKeys } from '../queries';
import { getKycMetaInfo, getKycTextConfig, getKycUIConfig } from './sdk';

/** Messages are ready to show. */
export type KycOutcome =
  | { type: 'verified' }
  | { type: 'failed'; message: string }
  /** The server had no verdict yet when we stopped asking. */
  | { type: 'pending' }
  | { type: 'cancelled' }
  | { type: 'error'; message: string };

export const KycAppErrorCode = {
  ALREADY_VERIFIED: 'ALREADY_VERIFIED',
  RATE_LIMITED: 'RATE_LIMITED',
  INIT_FAILED: 'INIT_FAILED',
  PENDING: 'PENDING',
  ID_ALREADY_USED: 'ID_ALREADY_USED',
  ATTEMPT_NOT_FOUND: 'ATTEMPT_NOT_FOUND',
  FORBIDDEN: 'FORBIDDEN',
} as const;

const KYC_POLL_INTERVAL_MS = 2000;
const KYC_POLL_MAX_ATTEMPTS = 30;

const logger = getLogger('KYC');

const attemptSchema = z.object({ certifyId: z.string().min(1) });
const verdictSchema = z.object({
  passed: z.boolean().catch(false),
  subCode: z.unknown().optional(),
});

type Sleep = (milliseconds: number) => Promise<unknown>;

const failure = (message: string): KycOutcome => ({ type: 'error', message });

/** One check from the device's data to the server's verdict, which alone counts. */
export async function runKycFlow({ sleep = pause }: { sleep?: Sleep } = {}): Promise<KycOutcome> {
  // The pages of the SDK count as another app, and taking pictures of a card may last.
  const release = holdRestart();
  try {
    return await checkIdentity(sleep);
  } finally {
    release();
  }
}

async function checkIdentity(sleep: Sleep): Promise<KycOutcome> {
  const isSameViewer = trackViewer();
  const isSameAccount = trackAccount();
  const explain = (error: unknown, fallback: string): KycOutcome => {
    if (!isUnauthorizedError(error)) return failure(apiErrorMessage(error, fallback));
    if (isSameAccount()) void recoverSession();
    return { type: 'cancelled' };
  };
  let metaInfo: string;
  try {
    metaInfo = await getKycMetaInfo();
  } catch (error) {
    logger.error('getMetaInfo failed', error);
    return failure(i18n._('StLdux' /* Couldn't read this device. Please try again. */));
  }

  let certifyId: string;
  try {
    const call = apiClient.post('/kyc/app-init', { body: { metaInfo } });
    ({ certifyId } = await readData(attemptSchema, call));
  } catch (error) {
    if (isApiErrorCode(error, KycAppErrorCode.ALREADY_VERIFIED)) return { type: 'verified' };
    if (isApiErrorCode(error, KycAppErrorCode.RATE_LIMITED)) {
      return failure(i18n._('kCH7s7' /* Too many attempts. Please try again later. */));
    }
    logger.error('app-init failed', error);
    return explain(error, i18n._('_N_WS-' /* Couldn't start verification. Please try again. */));
  }

  const result = await kyc.verify(certifyId, {
    ui: getKycUIConfig(),
    text: getKycTextConfig(),
    returnVideo: true,
  });
  const { code, reason, subCode, subMsg, videoFilePath } = result;
  logger.info('KYC verify result', { code, reason, subCode, subMsg, hasVideo: !!videoFilePath });
  deleteVideo(result);
  if (code === KycResultCode.INTERRUPTED) return { type: 'cancelled' };
  if (code !== KycResultCode.SUCCESS && code !== KycResultCode.VERIFY_FAILED) {
    const details = { certifyId, code, reason, subCode, subMsg };
    logger.error('KYC verify failed (non-terminal)', details);
    return failure(
      code === KycResultCode.NETWORK_ERROR
        ? i18n._('Q5rNWM' /* Network problem. Please try again. */)
        : i18n._('MSzD0E' /* Verification didn't finish. Please try again. */),
    );
  }

  for (let attempt = 1; ; attempt += 1) {
    // Somebody else has signed in meanwhile, whom this check does not concern.
    if (!isSameViewer()) return { type: 'cancelled' };
    try {
      return await readVerdict(certifyId);
    } catch (error) {
      if (isApiErrorCode(error, KycAppErrorCode.ID_ALREADY_USED)) {
        return failure(i18n._('Kjt1kS' /* This ID is already used by another account */));
      }
      if (!isApiErrorCode(error, KycAppErrorCode.PENDING)) {
        logger.error('app-result failed', error);
        return explain(error, i18n._('P9F6M2' /* Couldn't get the result. Check again later. */));
      }
    }
    if (attempt === KYC_POLL_MAX_ATTEMPTS) return { type: 'pending' };
    await sleep(KYC_POLL_INTERVAL_MS);
  }
}

/** Nobody needs the film of the face that the SDK leaves on the phone. */
function deleteVideo({ videoFilePath }: KycVerifyResult): void {
  if (!videoFilePath) return;
  try {
    deleteFile(videoFilePath.startsWith('/') ? `file://${videoFilePath}` : videoFilePath);
  } catch {
    // The system's own message would name the file.
    logger.error('The film of a check could not be deleted');
  }
}

async function readVerdict(certifyId: string): Promise<KycOutcome> {
  const ask = () => apiClient.post('/kyc/app-result', { body: { certifyId } });
  const { passed, subCode } = await readData(verdictSchema, sendUntilAnswered(ask));
  if (passed) return { type: 'verified' };
  logger.info('KYC result: not passed', { certifyId, subCode });
  const message = i18n._('z2Hfw0' /* Verification didn't go through. Please try again. */);
  return { type: 'failed', message };
}

/** While `useIsMutating` counts one, no screen starts another. */
export const START_KYC_KEY = [...earningsKeys.kyc, 'start'];

export const useStartKyc = () =>
  useMutation({
    mutationKey: START_KYC_KEY,
    mutationFn: () => runKycFlow(),
    onSettled: (outcome) => {
      logger.info('startKyc settled', { outcome: outcome?.type });
      void refreshQueries([earningsKeys.kyc, earningsKeys.wallet]);
    },
  });
