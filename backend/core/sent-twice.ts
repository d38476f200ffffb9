import type { LoggedCall } from './request-log';
import { matchesRoute } from './route-pattern';

/**
 * What may arrive twice: it sets a value, only asks, or stores a file that shows nowhere until another
 * call names it.
 */
const HARMLESS = [
  'POST /addresses/parse',
  'POST /app/check-update',
  'POST /auth/*',
  'POST /browse-history',
  'POST /checkout/preview',
  'POST /creator-growth/popup-events/:id/acknowledge',
  'POST /creator-verifications/upgrade',
  'POST /gallery/credits/quote',
  'POST /gallery/follows',
  'POST /gallery/match',
  'POST /gallery/match/prepare',
  'POST /gallery/tasks/:id/dismiss-notification',
  'POST /gallery/uploads',
  'POST /gallery/works/:id/archive',
  'POST /inbox/read',
  'POST /kyc/*',
  'POST /moderation/blocks',
  'POST /orders/:id/cancel',
  'POST /orders/:id/confirm',
  'POST /push/preferences',
  'POST /upload',
  'POST /user-assets/:id/touch',
  'POST /username/available',
];

/** What the server recognises by its Idempotency-Key. Anywhere else a key means nothing to it. */
const KEYED = [
  'POST /image/segmentations',
  'POST /orders',
  'POST /orders/:id/after-sales',
  'POST /orders/:id/pay',
];

/**
 * Names what the app has sent again by itself, though the server may have made it the first time: the
 * same content, without a key that counts, and no press in between.
 */
export function findSentTwice(calls: LoggedCall[], presses: number[]): string[] {
  const making = calls.filter(
    ({ method, path, idempotencyKey, headers }) =>
      method === 'POST' &&
      // Tests also make calls of their own, in place of another phone.
      'sec-fetch-site' in headers &&
      ![...HARMLESS, ...(idempotencyKey ? KEYED : [])].some((one) =>
        matchesRoute(one, method, path),
      ),
  );
  const mayHaveMade = ({ status = 0 }: LoggedCall) => status < 400 || status >= 500;
  const contentOf = ({ path, body, files }: LoggedCall) => JSON.stringify([path, body, files]);
  return making
    .filter((call, index) =>
      making
        .slice(0, index)
        .some(
          (earlier) =>
            mayHaveMade(earlier) &&
            contentOf(earlier) === contentOf(call) &&
            !presses.some((press) => press > earlier.at && press < call.at),
        ),
    )
    .map(({ method, path }) => `${method} ${path}`);
}
