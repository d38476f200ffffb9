import { getLogger } from '@/lib/logger';
import { resultWithin } from '@/lib/time-limit';
import { push } from '@/platform/push';
import { PUSH_SUCCESS_CODE } from '@/platform/push-codes';

/** The push service may never answer. */
const LONGEST_CALL_MS = 30_000;

const logger = getLogger('PUSH');

/** Undefined while nobody can tell, as after a start or a failed call. */
let boundUserId: string | null | undefined;
let wantedUserId: string | null = null;
let isWorking = false;

/**
 * Lets this device get the notices of this user, or of nobody. What fails is tried again at the next
 * call. Whoever is wanted last gets them, however long the calls before take.
 */
export async function syncBinding(userId: string | null): Promise<void> {
  wantedUserId = userId;
  if (isWorking) return;
  isWorking = true;
  let hasFailed = false;
  while (boundUserId !== wantedUserId && !hasFailed) {
    const target = wantedUserId;
    if (target === null || boundUserId) {
      boundUserId = (await unbindPushAccount()) ? null : undefined;
      // If somebody is to be bound next, that replaces the former user even after a failed unbinding.
      hasFailed = boundUserId === undefined && target === null;
    } else {
      boundUserId = (await bindPushAccount(target)) ? target : undefined;
      hasFailed = boundUserId === undefined;
    }
    if (wantedUserId !== target) hasFailed = false;
  }
  isWorking = false;
}

const bindPushAccount = (userId: string) =>
  succeeds('bindAccount', () => push.bindAccount(userId), { userId });
const unbindPushAccount = () => succeeds('unbindAccount', () => push.unbindAccount());

async function succeeds(
  name: string,
  call: () => Promise<{ code: string }>,
  details?: object,
): Promise<boolean> {
  try {
    const answer = call();
    const result = await resultWithin(LONGEST_CALL_MS, answer);
    if (result === 'late') {
      // It may still act, and then for somebody who has left since.
      const bindAnew = () => {
        boundUserId = undefined;
        return syncBinding(wantedUserId);
      };
      void answer.then(bindAnew, bindAnew);
      throw new Error('No answer');
    }
    if (result.code === PUSH_SUCCESS_CODE) {
      logger.info(`${name} success`, details);
      return true;
    }
    logger.warn(`${name} failed`, result);
  } catch (error) {
    logger.error(`${name} exception`, error);
  }
  return false;
}
