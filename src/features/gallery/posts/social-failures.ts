import { showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

import {
  describeFailure,
  type FailureTable,
  MODERATION_UNAVAILABLE,
  type RequestFailure,
  SIGNED_OUT,
  TOO_MANY_REQUESTS,
} from '../request-failure';
import { disableGallerySocialInteractions } from './social-interactions';

const logger = getLogger('GALLERY');

type GallerySocialOperation = 'like' | 'save' | 'reblog' | 'comment' | 'follow';
type GallerySocialRecovery =
  | 'reauthenticate'
  | 'disable-social'
  | 'content-missing'
  | 'target-missing'
  | 'edit-content'
  | 'retry-later'
  | 'retry';
type SocialTable = FailureTable<GallerySocialRecovery>;

const SOCIAL_FALLBACKS: Record<GallerySocialOperation, string> = {
  like: 'xeiOfJ' /* Couldn't like this */,
  save: 'QIcpIi' /* Couldn't save this */,
  reblog: 'Vb4cO4' /* Couldn't repost this */,
  comment: 'DpvFR2' /* Failed to send comment */,
  follow: 'Jy03CM' /* Couldn't update who you follow */,
};

/** Likes, saves and follows have nothing that the user could edit. */
const MARKS: SocialTable = {
  INVALID_PARAMS: ['retry', null],
  INVALID_INPUT: ['retry', null],
  CONTENT_REJECTED: ['retry', null],
  CONTENT_MODERATION_UNAVAILABLE: MODERATION_UNAVAILABLE,
};
const FOLLOWS: SocialTable = {
  ...MARKS,
  NOT_FOUND: ['target-missing', '9QDfCs' /* This user no longer exists */],
};
const INVALID_TEXT = ['edit-content', 'JBkwgg' /* This text isn't valid */] as const;
const WRITING: SocialTable = {
  INVALID_PARAMS: INVALID_TEXT,
  INVALID_INPUT: INVALID_TEXT,
  CONTENT_REJECTED: ['edit-content', 'qfk1L-' /* This text didn't pass review */],
  CONTENT_MODERATION_UNAVAILABLE: MODERATION_UNAVAILABLE,
};
const ANY_SOCIAL: SocialTable = {
  UNAUTHORIZED: SIGNED_OUT,
  SOCIAL_DISABLED: ['disable-social', 'jGVmP0' /* Community interactions are off for now */],
  NOT_FOUND: ['content-missing', 'aThZpq' /* This content no longer exists */],
  FORBIDDEN: ['retry', 'xx4GWs' /* You can't do this */],
  RATE_LIMITED: TOO_MANY_REQUESTS,
  INTERNAL_ERROR: ['retry', null],
};
const SOCIAL_TABLES: Record<GallerySocialOperation, SocialTable> = {
  like: MARKS,
  save: MARKS,
  follow: FOLLOWS,
  reblog: WRITING,
  comment: WRITING,
};

export const getGallerySocialActionFailure = (
  operation: GallerySocialOperation,
  error: unknown,
): RequestFailure<GallerySocialOperation, GallerySocialRecovery> =>
  describeFailure(
    operation,
    error,
    [SOCIAL_TABLES[operation], ANY_SOCIAL],
    SOCIAL_FALLBACKS[operation],
  );

type GalleryContentOperation = 'publish-work' | 'delete-post' | 'delete-work';
type GalleryContentRecovery =
  | 'reauthenticate'
  | 'forbidden'
  | 'content-missing'
  | 'open-content'
  | 'continue-draft'
  | 'edit-content'
  | 'content-rejected'
  | 'disable-social'
  | 'retry-later'
  | 'retry';
type ContentTable = FailureTable<GalleryContentRecovery>;

const INVALID_DETAILS = [
  'edit-content',
  'I9YAyJ' /* Some details of this work aren't valid */,
] as const;
const CONTENT_TABLES: Record<GalleryContentOperation, ContentTable> = {
  'publish-work': {
    ALREADY_PUBLISHED: ['open-content', '9Soy9n' /* This work is already published */],
    IN_DRAFT_BATCH: ['continue-draft', 'GWLlbz' /* This work is still part of a draft */],
    INVALID_PARAMS: INVALID_DETAILS,
    INVALID_INPUT: INVALID_DETAILS,
    CONTENT_REJECTED: [
      'edit-content',
      '0dg1rI' /* This work didn't pass review. Edit it, then publish. */,
    ],
    CONTENT_MODERATION_UNAVAILABLE: MODERATION_UNAVAILABLE,
    FORBIDDEN: ['forbidden', 'C2wFxW' /* You don't have permission to publish this work */],
    NOT_FOUND: ['content-missing', 'rldukF' /* This work no longer exists */],
  },
  'delete-post': {
    INVALID_PARAMS: ['retry', null],
    INVALID_INPUT: ['retry', null],
    SOCIAL_DISABLED: ['disable-social', 'ocq214' /* Community interactions are off for now */],
    CONTENT_REJECTED: ['content-rejected', 'ygPfyl' /* This post is under review */],
    CONTENT_MODERATION_UNAVAILABLE: MODERATION_UNAVAILABLE,
    FORBIDDEN: ['forbidden', '3ghOpm' /* This account can't delete this post */],
    NOT_FOUND: ['content-missing', '45zxBN' /* This post has already been deleted */],
  },
  'delete-work': {
    FORBIDDEN: ['forbidden', 'jydEb8' /* You don't have permission to delete this work */],
    NOT_FOUND: ['content-missing', 'wf6WwK' /* This work no longer exists */],
  },
};
const ANY_CONTENT: ContentTable = {
  UNAUTHORIZED: SIGNED_OUT,
  RATE_LIMITED: TOO_MANY_REQUESTS,
  INTERNAL_ERROR: ['retry', null],
};
const CONTENT_FALLBACKS: Record<GalleryContentOperation, string> = {
  'publish-work': 'pYCdoo' /* Couldn't publish this work */,
  'delete-post': 'Qhub03' /* Couldn't delete this post */,
  'delete-work': 'mHcvhH' /* Couldn't delete this work */,
};

export const getGalleryContentActionFailure = (
  operation: GalleryContentOperation,
  error: unknown,
): RequestFailure<GalleryContentOperation, GalleryContentRecovery> =>
  describeFailure(
    operation,
    error,
    [CONTENT_TABLES[operation], ANY_CONTENT],
    CONTENT_FALLBACKS[operation],
  );

/** Tells the user why a like, comment or follow failed. `returnTo` is where sign-in leads back to. */
export function useGallerySocialActionFailurePresenter({
  returnTo,
  entityId,
}: {
  returnTo: string;
  entityId?: string;
}) {
  const { recoverAuthentication } = useAuthActionGate(returnTo);
  return (operation: GallerySocialOperation, error: unknown, ownEntityId = entityId) => {
    const failure = getGallerySocialActionFailure(operation, error);
    const { code, status, recovery, message } = failure;
    if (!failure.recognized) {
      const details = { operation, entityId: ownEntityId, code, status };
      logger.warn('Unknown gallery social action failure', details);
    }
    if (recovery === 'reauthenticate' && recoverAuthentication(error)) return;
    const isOff = recovery === 'disable-social';
    if (isOff) disableGallerySocialInteractions();
    showToast({ text: i18n._(message), preset: isOff ? 'info' : 'error' });
  };
}

/** The same for what is done to one post. */
export function usePostInteractionFailurePresenter(post: { returnTo: string; postId: string }) {
  const { returnTo, postId } = post;
  const present = useGallerySocialActionFailurePresenter({ returnTo, entityId: postId });
  return (operation: GallerySocialOperation, error: unknown) => present(operation, error);
}
