import { apiPath } from '@/lib/api-path';

import type { Feature } from '../../../backend/core/feature';
import { startStandIn } from '../../../tests/support/unit-stand-in';
import { GalleryApiError, galleryGet } from './api';

const answers: Record<string, [status: number, body: unknown, headers?: Record<string, string>]> = {
  empty: [200, { success: true, data: null }],
  'a/b?c#d': [200, { success: true, data: 'by its id' }],
  refusal: [200, { success: false, error: { code: 'SOCIAL_DISABLED', message: 'off' } }],
  older: [200, { success: false, error: 'gone', code: 'NOT_FOUND' }],
  busy: [
    429,
    { success: false, error: { code: 'RATE_LIMITED', message: ' ' } },
    { 'Retry-After': '30' },
  ],
  'older refusal': [400, { success: false, error: 'broken', code: 'INVALID_INPUT' }],
  gateway: [502, '<html>'],
};
const shelf: Feature = ({ api }) => {
  api.get('/gallery/shelf/:id', (call) => {
    const [status, body, headers] = answers[call.req.param('id')] ?? [404, ''];
    return typeof body === 'string'
      ? new Response(body, { status, headers })
      : Response.json(body, { status, headers });
  });
};

let standIn: Awaited<ReturnType<typeof startStandIn>>;
beforeAll(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  standIn = await startStandIn({ shelf });
});
afterAll(() => standIn.stop());

const get = (id: string) => galleryGet(apiPath`/gallery/shelf/${id}`);

test('a successful answer gives its data', async () => {
  await expect(get('empty')).resolves.toBeNull();
  await expect(get('a/b?c#d')).resolves.toBe('by its id');
});

test.each([
  ['refusal', 'SOCIAL_DISABLED', 'off', undefined, null],
  ['older', 'NOT_FOUND', 'gone', undefined, null],
  ['busy', 'RATE_LIMITED', '', 429, 30],
  ['older refusal', 'INVALID_INPUT', 'broken', 400, null],
  ['gateway', 'HTTP_502', '', 502, null],
])('"%s" fails with %s', async (id, code, message, status, retryAfterSeconds) => {
  const error = (await get(id).catch((failure: unknown) => failure)) as GalleryApiError;
  expect(error).toBeInstanceOf(GalleryApiError);
  expect(error).toMatchObject({ code, message, retryAfterSeconds });
  expect(error.status).toBe(status);
});
