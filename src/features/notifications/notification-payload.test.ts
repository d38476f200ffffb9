import { extractNotificationData } from './notification-payload';

const NOTHING = { inboxMessageId: null, url: null };

test.each([
  ['no payload', undefined, NOTHING],
  [
    'the text of JSON comes first',
    { extra: '{"url":"/orders/1"}', url: '/orders/2' },
    { ...NOTHING, url: '/orders/1' },
  ],
  [
    'a damaged text hides its older name, but nothing else',
    { extra: '{', extParameters: '{"url":"/a"}', userInfo: { url: '/b' } },
    { ...NOTHING, url: '/b' },
  ],
  ['JSON that is no object', { extra: 'null', extras: 'text', url: 7 }, NOTHING],
  [
    'each value comes from where it is filled',
    { extParameters: '{"url":""}', extras: { inboxMessageId: 'm1' }, url: '/a' },
    { inboxMessageId: 'm1', url: '/a' },
  ],
])('%s', (_case, payload, expected) => {
  expect(extractNotificationData(payload)).toEqual(expected);
});
