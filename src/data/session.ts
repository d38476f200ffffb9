import { onlineManager } from '@tanstack/react-query';
import { useMemo, useSyncExternalStore } from 'react';
import { z } from 'zod';

import { isUnauthorizedError } from '@/lib/api-errors';
import { getLogger } from '@/lib/logger';
import { pause } from '@/lib/pause';
import { emptyQueryCache, useNetwork } from '@/lib/query-client';
import { sessionCache } from '@/platform/session-store';

import { authClient } from './auth-client';
import { getWorkOwnerId, handOverWork } from './unfinished-work';

const sessionSchema = z.looseObject({
  session: z.looseObject({ id: z.string(), expiresAt: z.string() }),
  user: z.looseObject({
    id: z.string(),
    name: z.string().nullish(),
    username: z.string().nullish(),
    image: z.string().nullish(),
    phoneNumber: z.string().nullish(),
    phoneNumberVerified: z.boolean().nullish(),
  }),
});

export type Session = z.infer<typeof sessionSchema>;
type SessionUser = Session['user'];

type LiveSession = {
  /** What the server answered; without a user, it is nobody's session. */
  data: Partial<Session> | null;
  error: (Error & { status?: number }) | { status: number } | null;
  isPending: boolean;
  isRefetching: boolean;
  refetch: () => Promise<void>;
};

const logger = getLogger('AUTH');

/** The client's own state, which every reader follows. Reading `value` sends no request. */
const liveSession = authClient.$store.atoms.session as unknown as {
  value: LiveSession;
  set: (value: LiveSession) => void;
  listen: (listener: () => void) => () => void;
};

const isSession = (data: Partial<Session> | null): data is Session => Boolean(data?.user);
const readSession = () => (isSession(liveSession.value.data) ? liveSession.value.data : null);

/** Ahead of all screens: those of the next person must not find anything of the last one. */
function followOwner(): void {
  const userId = readSession()?.user.id;
  if (!userId) return;
  handOverWork(userId);
  const { error, isRefetching } = liveSession.value;
  // The server knows the session, so the sign-out before has failed.
  if (!error && !isRefetching && !signOutEnd) hasSignedOut = false;
}

let isFollowing = false;
function subscribe(onChange: () => void): () => void {
  if (!isFollowing) {
    isFollowing = true;
    followOwner();
    liveSession.listen(followOwner);
  }
  return liveSession.listen(onChange);
}
const readLiveSession = () => liveSession.value;

let lastAnswer: Pick<LiveSession, 'isPending' | 'error'> = { isPending: true, error: null };

/**
 * Whether the session is known yet, and how the last read failed. The client forgets both each time
 * it asks again for a guest; here an answer stands until the next one.
 */
function readLastAnswer() {
  const { isPending, error } = liveSession.value;
  if (!isPending && (lastAnswer.isPending || lastAnswer.error !== error)) {
    lastAnswer = { isPending, error };
  }
  return lastAnswer;
}

export function useSession() {
  const { isRefetching, refetch } = useSyncExternalStore(subscribe, readLiveSession);
  const data = useSyncExternalStore(subscribe, readSession);
  const { isPending, error } = useSyncExternalStore(subscribe, readLastAnswer);
  const isOffline = !useNetwork().isOnline;
  return useMemo(
    () => ({
      data,
      error,
      isPending,
      isRefetching,
      refetch,
      isOffline,
      /** The server cannot confirm this session now. */
      isCached: isOffline && data !== null,
    }),
    [data, error, isPending, isRefetching, refetch, isOffline],
  );
}

/**
 * Who is signed in: an id, null for a guest, or undefined while nobody can tell, as after an offline
 * start. Only null means signed out.
 */
export function getViewerId(): string | null | undefined {
  const { isPending, error } = readLastAnswer();
  const userId = readSession()?.user.id;
  if (userId) return userId;
  return isPending || (error && error.status !== 401) ? undefined : null;
}

export const refreshSession = () => liveSession.value.refetch();

let refusalCheck: Promise<void> | undefined;

/**
 * For calls that nobody has pressed for: once one is refused because nobody is signed in, the app
 * asks whether that is so. All that are refused at the same time ask once.
 */
export function noticeRefusal(error: unknown): void {
  if (!isUnauthorizedError(error) || !getViewerId()) return;
  refusalCheck ??= refreshSession().finally(() => (refusalCheck = undefined));
}

let openSignIn: (returnTo?: string) => Promise<boolean> = async () => false;

/** The app's shell names here how sign-in opens, because its screens lie above this folder. */
export function setSignInOpener(open: typeof openSignIn): void {
  openSignIn = open;
}

/**
 * For what a user asked for, and the server refused because nobody is signed in. Tells, once sign-in
 * has closed, whether the same person is signed in again.
 */
export async function recoverSession(returnTo?: string): Promise<boolean> {
  // Whoever is just signing out wants no other session.
  const isBack = !signOutEnd && openSignIn(returnTo);
  // Until then the app would go on showing the account.
  void refreshSession();
  return isBack;
}

/** Whose work the screens hold. Unlike the viewer, they are still known while their session is lost. */
export const useWorkOwnerId = () => useSyncExternalStore(subscribe, getWorkOwnerId);

export const useViewerId = () => useSyncExternalStore(subscribe, getViewerId);

/** Raised by every sign-in and sign-out. */
let accountChanges = 0;

/** Whether the screens still show the former session, because the new one has not been read yet. */
let isFormerShown = false;

/** Whether the last session ended because its user wished so: it has not expired then. */
let hasSignedOut = false;
export const hasSignedOutHere = () => hasSignedOut;

/** Tells later whether nobody has signed in or out since. A session may have ended by itself. */
export function trackAccount(): () => boolean {
  const changes = accountChanges;
  return () => accountChanges === changes;
}

/**
 * Notes who begins a piece of work, and tells later whether they are signed in, still or again. In
 * another account it must send and write nothing more.
 */
export function trackViewer(): () => boolean {
  const viewerId = getViewerId();
  return () => !isFormerShown && getViewerId() === viewerId;
}

/** Shows the user of the last run at once; the server's word follows. */
export function hydrateSessionFromCache(): boolean {
  try {
    const cached = parseCachedSession(sessionCache.read());
    if (!cached) return false;
    if (hasExpired(cached)) {
      logger.debug('Cached session expired, skipping hydration');
      return false;
    }
    replaceSession({ data: cached, error: null, isPending: false });
    logger.info('Session hydrated from cache', { userId: cached.user.id });
    return true;
  } catch (error) {
    logger.warn('Failed to hydrate session from cache', error);
    return false;
  }
}

/** For code outside screens that needs the user before it acts. */
export async function getSessionCached(): Promise<Session | null> {
  try {
    const answer = await authClient.getSession();
    const data = answer.data as unknown as Partial<Session> | null;
    if (isSession(data)) return data;
  } catch (error) {
    // Offline, every read fails, and the copy on the device counts.
    if (onlineManager.isOnline()) throw error;
  }
  if (onlineManager.isOnline()) return null;
  try {
    const cached = parseCachedSession(sessionCache.read());
    if (!cached || hasExpired(cached)) return null;
    logger.debug('Using cached session (offline fallback)', { userId: cached.user.id });
    return cached;
  } catch (error) {
    logger.warn('Failed to read session cache for offline fallback', error);
    return null;
  }
}

/** Throws for a damaged entry; after a sign-out the entry holds no session. */
function parseCachedSession(text: string | null): Session | null {
  return text ? (sessionSchema.safeParse(JSON.parse(text)).data ?? null) : null;
}

/** A date that cannot be read counts as passed. */
const hasExpired = ({ session }: Session) => !(Date.parse(session.expiresAt) >= Date.now());

const replaceSession = (changes: Partial<LiveSession>) =>
  liveSession.set({ ...liveSession.value, ...changes });

export async function updateCachedSessionUser(changes: Partial<SessionUser>): Promise<void> {
  const data = readSession();
  if (data) await keepSession({ ...data, user: { ...data.user, ...changes } });
}

/** Shows it, and keeps it for the next start. */
async function keepSession(session: Session): Promise<void> {
  replaceSession({ data: session });
  try {
    await sessionCache.write(JSON.stringify(session));
  } catch (error) {
    logger.warn('Failed to persist updated session user cache', error);
  }
}

const SESSION_READS = 3;
const PAUSE_MS = 1000;

/**
 * Every way of signing in ends here. Null means that the new session could not be read back; the
 * server has accepted the sign-in all the same.
 */
export async function onSignedIn(): Promise<Session | null> {
  signOutCall?.abort();
  emptyQueryCache();
  accountChanges += 1;
  isFormerShown = true;
  hasSignedOut = false;
  const changes = accountChanges;
  for (let reads = 1; reads <= SESSION_READS; reads += 1) {
    if (reads > 1) await pause(PAUSE_MS);
    const { data, error } = await readNewSession();
    // Somebody has signed out since, or in once more.
    if (accountChanges !== changes) return null;
    // The cookie is the new user's by now, so the former one must not stay on the screens.
    isFormerShown = false;
    replaceSession({ data, error, isPending: false, isRefetching: false });
    if (!data) continue;
    const userId = data.user.id;
    logger.info('Signed in, session synchronized and query cache cleared', { userId });
    return data;
  }
  return null;
}

async function readNewSession(): Promise<{ data: Session | null; error: LiveSession['error'] }> {
  try {
    const answer = await authClient.getSession();
    const data = answer.data as unknown as Partial<Session> | null;
    if (isSession(data)) return { data, error: null };
    const { error } = answer;
    const { status, message } = error ?? {};
    logger.warn('Signed in but session synchronization returned no user', { status, message });
    return { data: null, error };
  } catch (error) {
    logger.warn('Signed in but session synchronization failed', error);
    return { data: null, error: error as Error };
  }
}

/** Answered after the next sign-in, it would end that session. */
let signOutCall: AbortController | undefined;
let signOutEnd: Promise<void> | undefined;

/** Changes nothing if it fails. Whoever asks for it while it is under way hears of its end. */
export const signOut = (): Promise<void> =>
  (signOutEnd ??= endSession().finally(() => (signOutEnd = undefined)));

async function endSession(): Promise<void> {
  hasSignedOut = true;
  signOutCall = new AbortController();
  const { signal } = signOutCall;
  try {
    const { error } = await authClient.signOut({ fetchOptions: { signal } });
    if (error) throw Object.assign(new Error(error.message ?? 'Sign-out was refused'), error);
  } catch (error) {
    // The server may have acted, and only its answer was lost.
    if (!(await hasEnded(signal))) throw error;
  }
  if (signal.aborted) return;
  accountChanges += 1;
  isFormerShown = false;
  replaceSession({ data: null, error: null, isPending: false });
  emptyQueryCache();
  handOverWork(null);
  logger.info('Signed out, query cache cleared');
}

/** By the word of the server, or because somebody else has signed in meanwhile. */
async function hasEnded(signal: AbortSignal): Promise<boolean> {
  try {
    const { data, error } = await authClient.getSession({ fetchOptions: { signal } });
    const isOpen = isSession(data as unknown as Partial<Session> | null);
    // Without a network nobody knows, and if it has ended, its user wished so.
    if (isOpen) hasSignedOut = false;
    return !error && !isOpen;
  } catch {
    return signal.aborted;
  }
}
