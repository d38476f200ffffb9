import type { SignInAnswer } from '@/data/auth-client';
import { onSignedIn } from '@/data/session';
import { i18n } from '@/lib/i18n/i18n';
import type { Logger } from '@/lib/logger';

export type SignInFlowResult =
  | { type: 'success' | 'cancelled' }
  /** The message is ready to show. */
  | { type: 'error'; message: string };

export const flowError = (message: string) => ({ type: 'error', message }) as const;

type Answer = {
  data: SignInAnswer | null;
  error: { status: number; message?: string } | null;
};

type Words = {
  logger: Logger;
  /** How the log names the server's part and the whole. */
  server: string;
  flow: string;
  rejected: () => string;
};

/** Exchanges what the carrier or WeChat vouches for against a session of ours. Never rejects. */
export async function signInAtServer(
  ask: () => Promise<Answer>,
  { logger, server, flow, rejected }: Words,
): Promise<SignInFlowResult> {
  try {
    const { data, error } = await ask();
    if (error) {
      logger.error(`${server} sign-in failed`, { status: error.status, message: error.message });
      return flowError(error.message || i18n._('Pcz3Du' /* Couldn't sign in. Please try again. */));
    }
    if (data?.success === false) {
      logger.error(`${server} sign-in rejected`, { message: data.message });
      return flowError(data.message || rejected());
    }
    logger.info(`${flow} sign-in success`, { userId: data?.user?.id });
    await onSignedIn();
    return { type: 'success' };
  } catch (error) {
    logger.error(`${server} sign-in exception`, error);
    return flowError(i18n._('8iX3IM' /* Network error. Please check your connection. */));
  }
}
