import {
  getGalleryContentActionFailure,
  getGallerySocialActionFailure,
} from '@/features/gallery/posts/social-failures';
import {
  getGalleryTaskErrorDescriptor,
  getGalleryTaskFailureAction,
  getGalleryTaskRequestFailure,
} from '@/features/gallery/tasks/task-failures';
import { ApiError } from '@/lib/api-errors';
import { messages } from '@/lib/i18n/catalogues/en';

import { GalleryApiError } from './api';

const refusal = (code: string, message = 'from the server', retryAfterSeconds = 0, status = 400) =>
  new GalleryApiError(code, message, status, retryAfterSeconds);

test.each([
  ['create', 'CONTENT_REJECTED', 'edit-input', '9I04u9'],
  ['retry', 'CONTENT_REJECTED', 'edit-input', '9I04u9'],
  ['create', 'INVALID_INPUT', 'edit-input', '7-ZJi7'],
  ['retry', 'INVALID_INPUT', 'leave-template', 'm6lKnj'],
  ['retry', 'INVALID_STATE', 'refresh-task', 'U3K0lV'],
  ['create', 'INTERNAL_ERROR', 'retry', '6zuqgz'],
  ['create', 'RATE_LIMITED', 'retry-later', '57HP7u'],
  ['create', 'CONTENT_MODERATION_UNAVAILABLE', 'retry-later', 'ml3Ci8'],
] as const)('task: %s fails with %s', (operation, code, recovery, id) => {
  const failure = getGalleryTaskRequestFailure(operation, refusal(code));
  expect(failure).toMatchObject({ operation, code, recovery, recognized: true, message: { id } });
});

test.each([
  ['follow', 'NOT_FOUND', 'target-missing', '9QDfCs'],
  ['like', 'NOT_FOUND', 'content-missing', 'aThZpq'],
  ['comment', 'CONTENT_REJECTED', 'edit-content', 'qfk1L-'],
  ['like', 'CONTENT_REJECTED', 'retry', 'xeiOfJ'],
  ['follow', 'CONTENT_REJECTED', 'retry', 'Jy03CM'],
  ['save', 'FORBIDDEN', 'retry', 'xx4GWs'],
  ['reblog', 'SOCIAL_DISABLED', 'disable-social', 'jGVmP0'],
] as const)('social: %s fails with %s', (operation, code, recovery, id) => {
  const failure = getGallerySocialActionFailure(operation, refusal(code));
  expect(failure).toMatchObject({ recovery, recognized: true, message: { id } });
});

test.each([
  ['publish-work', 'ALREADY_PUBLISHED', 'open-content', { id: '9Soy9n' }],
  ['delete-post', 'FORBIDDEN', 'forbidden', { id: '3ghOpm' }],
  ['delete-post', 'SOCIAL_DISABLED', 'disable-social', { id: 'ocq214' }],
  ['delete-work', 'SOCIAL_DISABLED', 'retry', { id: 'from the server' }],
  ['delete-work', 'INTERNAL_ERROR', 'retry', { id: 'mHcvhH' }],
] as const)('content: %s fails with %s', (operation, code, recovery, message) => {
  const failure = getGalleryContentActionFailure(operation, refusal(code));
  expect(failure).toMatchObject({ recovery, message });
});

test('a time to wait is told', () => {
  const { message } = getGalleryTaskRequestFailure('retry', refusal('RATE_LIMITED', '', 12));
  expect(message).toEqual({ id: 'B7rIAg', values: { retryAfterSeconds: 12 } });
});

test.each([
  ['status 401 without a known code', refusal('HTTP_401', '', 0, 401), 'reauthenticate', 'S0Bhkf'],
  [
    'a known code with 401',
    refusal('INSUFFICIENT_CREDITS', '', 0, 401),
    'refresh-credits',
    'p45aSF',
  ],
  ['the text of an unknown code', refusal('NEW', 'wait {a bit}'), 'retry', 'wait {a bit}'],
  ['an unknown code without a text', refusal('NEW', ' '), 'retry', '_CijLs'],
  ['a name that every object has', refusal('constructor', ''), 'retry', '_CijLs'],
  ['an answer of something else', new ApiError(502, '{"error":"proxy"}'), 'retry', '_CijLs'],
  ['no connection', new TypeError('fetch failed'), 'retry', '_CijLs'],
  ['no error at all', null, 'retry', '_CijLs'],
])('%s', (_case, error, recovery, id) => {
  const failure = getGalleryTaskRequestFailure('create', error);
  expect(failure).toMatchObject({ recovery, message: { id } });
  expect(failure.recognized).toBe(recovery !== 'retry');
});

test.each([
  ['CONTENT_REJECTED', '9I04u9', 'adjust-input'],
  ['CONTENT_MODERATION_UNAVAILABLE', 'ml3Ci8', 'retry-later'],
  ['INSUFFICIENT_CREDITS', 'URwc4v', 'go-back'],
  ['QUEUE_STALLED', 'G7R1Mn', 'retry'],
  ['toString', 'fPL3Jt', 'retry'],
  [null, 'fPL3Jt', 'retry'],
])('a task that ended with %s', (code, id, action) => {
  expect(getGalleryTaskErrorDescriptor(code)).toEqual({ id });
  expect(getGalleryTaskFailureAction(code)).toBe(action);
  expect(messages).toHaveProperty([id]);
});
