import { getLogger } from '@/lib/logger';
import { randomUuid } from '@/platform/random-uuid';

import { afterSalesApi } from './api';
import { AfterSalesError, isDefinitiveRejection } from './errors';
import { assertAfterSalesUser } from './identity';
import {
  type PendingApplication,
  pendingApplications,
  type PendingApplicationStore,
} from './pending-applications';
import { type AfterSaleSubmission, type ApplicationBody, applicationBodySchema } from './schema';

const logger = getLogger('STORAGE');

type Dependencies = {
  store: PendingApplicationStore;
  assertUser: (userId: string) => void;
  send: (
    userId: string,
    orderId: string,
    body: ApplicationBody,
    key: string,
  ) => Promise<AfterSaleSubmission>;
  /** Runs before an application is sent once more. */
  reconcile: (userId: string, orderId: string) => Promise<unknown>;
};

/** Whether this failure settles the application, so that nothing is left to confirm. */
function isSettledBy(error: unknown, isResent: boolean): boolean {
  if (!isDefinitiveRejection(error)) return false;
  const { status, code } = error as AfterSalesError;
  // The first attempt may have been accepted, and then only these speak of the application itself.
  return !isResent || status === 400 || code === 'INVALID_STATE';
}

/**
 * Files an application exactly once, also when the app is killed or an answer is lost: it is kept
 * on the phone before it is sent, and goes out again under the same key until the server has
 * accepted or refused it.
 */
export function createApplicationSubmitter({ store, assertUser, send, reconcile }: Dependencies) {
  const inFlight = new Map<string, Promise<AfterSaleSubmission>>();

  async function findOrKeep(
    userId: string,
    orderId: string,
    body?: ApplicationBody,
  ): Promise<{ application: PendingApplication; isResent: boolean }> {
    const kept = await store.read(userId, orderId);
    if (kept) {
      if (body && JSON.stringify(body) !== JSON.stringify(kept.body)) {
        throw new AfterSalesError('PENDING_CONFIRMATION', 409);
      }
      await reconcile(userId, orderId);
      return { application: kept, isResent: true };
    }
    if (!body) throw new AfterSalesError('NO_PENDING_APPLICATION', 409);
    const checked = applicationBodySchema.parse(body);
    const application = { userId, orderId, key: randomUuid(), body: checked };
    await store.save(application);
    return { application, isResent: false };
  }

  async function run(userId: string, orderId: string, given?: ApplicationBody) {
    assertUser(userId);
    const { application, isResent } = await findOrKeep(userId, orderId, given);
    const { body, key } = application;
    assertUser(userId);
    let submission: AfterSaleSubmission;
    try {
      submission = await send(userId, orderId, body, key);
    } catch (error) {
      if (isSettledBy(error, isResent)) await store.clear(application);
      throw error;
    }
    try {
      await store.clear(application);
    } catch (error) {
      logger.warn('Accepted after-sales request journal cleanup deferred', error);
    }
    return submission;
  }

  /** Without a body, it sends what is kept for the order. A second call joins one that runs. */
  return (userId: string, orderId: string, body?: ApplicationBody) => {
    const scope = JSON.stringify([userId, orderId]);
    const running = inFlight.get(scope);
    if (running) return running;
    const submission = run(userId, orderId, body).finally(() => inFlight.delete(scope));
    inFlight.set(scope, submission);
    return submission;
  };
}

export const submitApplication = createApplicationSubmitter({
  store: pendingApplications,
  assertUser: assertAfterSalesUser,
  send: afterSalesApi.submit,
  reconcile: (userId, orderId) =>
    Promise.allSettled([
      afterSalesApi.options(userId, orderId),
      afterSalesApi.list(userId, { orderId }),
    ]),
});
