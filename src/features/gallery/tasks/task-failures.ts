import {
  describeFailure,
  type FailureTable,
  type MessageDescriptor,
  MODERATION_UNAVAILABLE,
  type RequestFailure,
  SIGNED_OUT,
  TOO_MANY_REQUESTS,
} from '../request-failure';

export type TaskRequestOperation = 'create' | 'retry';
type TaskRequestRecovery =
  | 'reauthenticate'
  | 'edit-input'
  | 'refresh-credits'
  | 'leave-template'
  | 'refresh-task'
  | 'retry-later'
  | 'retry';
type TaskRequestFailure = RequestFailure<TaskRequestOperation, TaskRequestRecovery>;
type Table = FailureTable<TaskRequestRecovery>;

const REJECTED = '9I04u9'; /* Content didn't pass the safety review */
const TEMPLATE_REMOVED = '3nfcOo'; /* This template has been removed */
const RESUBMIT = [
  'retry',
  '6zuqgz' /* The generation service is temporarily unavailable */,
] as const;
const NO_CREDITS = ['refresh-credits', 'p45aSF' /* Not enough uses left to generate */] as const;

const EITHER: Table = {
  CONTENT_REJECTED: ['edit-input', REJECTED],
  CONTENT_MODERATION_UNAVAILABLE: MODERATION_UNAVAILABLE,
  UNAUTHORIZED: SIGNED_OUT,
  INSUFFICIENT_CREDITS: NO_CREDITS,
  IDEMPOTENCY_IN_PROGRESS: TOO_MANY_REQUESTS,
  RATE_LIMITED: TOO_MANY_REQUESTS,
};

const CREATE: Table = {
  INVALID_PARAMS: ['edit-input', 'CRBiVZ' /* Some generation settings are invalid */],
  INVALID_INPUT: ['edit-input', '7-ZJi7' /* Some generation content is invalid */],
  PROMPT_OVERRIDE_NOT_ALLOWED: [
    'edit-input',
    'VQfAWk' /* This template's prompt can't be changed */,
  ],
  INVALID_IDEMPOTENCY_KEY: RESUBMIT,
  IDEMPOTENCY_KEY_REUSED: RESUBMIT,
  INTERNAL_ERROR: RESUBMIT,
  NOT_FOUND: ['leave-template', '8l0fT5' /* This template no longer exists */],
  TEMPLATE_UNAVAILABLE: ['leave-template', 'WFTiNX' /* This template can't be used right now */],
};

const RETRY: Table = {
  INVALID_INPUT: ['leave-template', 'm6lKnj' /* The materials for this task have expired */],
  NOT_FOUND: ['leave-template', 'S-xVUJ' /* This task or its template no longer exists */],
  INVALID_STATE: ['refresh-task', 'U3K0lV' /* This task has changed and can't be retried now */],
  TEMPLATE_UNAVAILABLE: ['leave-template', TEMPLATE_REMOVED],
  INTERNAL_ERROR: ['retry', 'ZJHfDl' /* Retry failed */],
};

/** What to tell and to offer when a generation could not be started or tried again. */
export const getGalleryTaskRequestFailure = (
  operation: TaskRequestOperation,
  error: unknown,
): TaskRequestFailure =>
  operation === 'create'
    ? describeFailure(operation, error, [EITHER, CREATE], '_CijLs' /* Couldn't start generating */)
    : describeFailure(operation, error, [EITHER, RETRY], '22WXCm' /* Unable to retry the task */);

const TIMED_OUT = '7xlimm'; /* Generation timed out */

type GalleryTaskFailureAction = 'adjust-input' | 'go-back' | 'retry-later' | 'retry';

/** What an accepted generation can end with: what to offer, the text, and the codes of the server. */
const ENDS: [GalleryTaskFailureAction, message: string, ...codes: string[]][] = [
  ['adjust-input', REJECTED, 'PROMPT_MODERATION_FAILED', 'CONTENT_REJECTED'],
  [
    'adjust-input',
    'ufxX0M' /* Your images or text contain sensitive content */,
    'SENSITIVE_CONTENT_INPUT',
  ],
  [
    'adjust-input',
    'ctByvW' /* The result didn't pass review */,
    'SENSITIVE_CONTENT_OUTPUT',
    'GENERATED_IMAGE_REJECTED',
  ],
  ['adjust-input', 'PeQ_-Z' /* Some inputs aren't valid */, 'INPUT_VALIDATION'],
  ['adjust-input', 'i1oZbt' /* No usable image found */, 'VL_NO_IMAGE'],
  ['adjust-input', 'WjysH5' /* Couldn't make out this image */, 'VL_FAILED', 'VL_PARSE_FAILED'],
  ['adjust-input', 'e5U2Ej' /* Couldn't prepare your images */, 'PREPROCESS_FAILED'],
  ['retry', 'usXEQo' /* Couldn't read your images */, 'FETCH_IMAGES_FAILED'],
  ['retry', 'WcUWuB' /* Couldn't read the reference image */, 'REFERENCE_IMAGE_FETCH_FAILED'],
  [
    'adjust-input',
    'xbhdQn' /* The original image is no longer available */,
    'SOURCE_IMAGE_UNAVAILABLE',
  ],
  ['go-back', 'URwc4v' /* Not enough uses left */, 'INSUFFICIENT_CREDITS'],
  ['adjust-input', 'bXfok_' /* This video is too large */, 'VIDEO_PIXEL_LIMIT_EXCEEDED'],
  ['go-back', TEMPLATE_REMOVED, 'TEMPLATE_UNAVAILABLE'],
  ['go-back', 'slOb_k' /* Template not found */, 'TEMPLATE_MISSING'],
  [
    'go-back',
    '9kScU2' /* Image generation for this template is coming soon */,
    'IMG2IMG_UNSUPPORTED',
  ],
  ['go-back', 'Mcww96' /* You don't have access to this generation */, 'PERMISSION_DENIED'],
  ['retry', TIMED_OUT, 'TIMEOUT', 'POLL_DEADLINE_EXCEEDED', 'GATEWAY_JOB_DEADLINE_EXCEEDED'],
  ['retry', 'G7R1Mn' /* The queue took too long */, 'QUEUE_STALLED'],
  ['retry', 'pztVI4' /* Couldn't join the queue */, 'ENQUEUE_FAILED'],
  ['retry', 'jRcwRt' /* Couldn't generate the image */, 'IMAGE_FAILED'],
  ['retry', 'fgSiXt' /* The image was generated but couldn't be saved */, 'UPLOAD_FAILED'],
  ['retry', 'uUxnk4' /* Generation was interrupted */, 'WORKER_ERROR'],
  ['retry', 'A6bSH2' /* The AI service is busy */, 'RATE_LIMITED', 'RATE_LIMIT_EXCEEDED'],
  [
    'retry',
    'tATBht' /* The generation service is unavailable */,
    'SERVICE_UNAVAILABLE',
    'CONNECTION_REFUSED',
    'QUOTA_EXCEEDED',
    'AUTHENTICATION_FAILED',
    'TENANT_KEY_AUTH_FAILED',
    'PROVIDER_CONFIG_ERROR',
    'MODEL_NOT_ACTIVATED',
  ],
  ['retry', 'BVviYx' /* Network error */, 'NETWORK_ERROR'],
  ['retry', 'FhAta5' /* The generation service isn't ready */, 'EXTERNAL_GATEWAY_NOT_READY'],
  ['retry', 'W-ZgFO' /* The AI couldn't work with your description */, 'LLM_FAILED'],
  ['go-back', 'HC8KoI' /* The AI can't use this description */, 'LLM_BAD_REQUEST'],
  ['retry', 'ZgDppA' /* Couldn't read the text result */, 'TEXT_PARSE_FAILED'],
  [
    'retry',
    '4CJSK6' /* Prompt processing failed */,
    'PROMPT_FAILED',
    'PROMPT_MERGE_FAILED',
    'PROMPT_ENHANCE_FAILED',
    'RUNTIME_PROMPT_FALLBACK_CONTRACT_FAILED',
    'RUNTIME_PROMPT_RESOLVE_FAILED',
  ],
  ['retry-later', 'ml3Ci8' /* Content review is unavailable */, 'CONTENT_MODERATION_UNAVAILABLE'],
  [
    'retry',
    'YOdBkw' /* This template has a problem */,
    'TEMPLATE_CONFIG_INVALID',
    'GENERATION_SNAPSHOT_INVALID',
    'GENERATION_SNAPSHOT_UNSUPPORTED',
    'RUNTIME_CONTRACT_INVALID',
  ],
  [
    'retry',
    'AoXcIL' /* Invalid task settings */,
    'EDIT_CONFIG_INVALID',
    'GENERATION_IMAGE_PREPARATION_MISMATCH',
  ],
  ['retry', 'jFlfLp' /* This task was already submitted */, 'IDEMPOTENCY_CONFLICT'],
];
const endOf = new Map(
  ENDS.flatMap(([action, id, ...codes]) => codes.map((code) => [code, { action, id }])),
);

/** Why a task ended without a result. */
export const getGalleryTaskErrorDescriptor = (code?: string | null): MessageDescriptor => ({
  id: endOf.get(code ?? '')?.id ?? 'fPL3Jt' /* Generation failed */,
});

export const getGalleryTaskFailureAction = (code?: string | null): GalleryTaskFailureAction =>
  endOf.get(code ?? '')?.action ?? 'retry';
