import { act, waitFor } from '@testing-library/react-native';

import { useCreateAddress } from '@/features/address/mutations';
import { useAddToCart, useBatchAddToCart } from '@/features/cart/mutations';
import { useAddAlipayAccount, useSubmitWithdrawal } from '@/features/earnings/mutations';
import { useCreateGalleryPost } from '@/features/gallery/posts/mutations';
import { useCreatePostComment, useReblogPost } from '@/features/gallery/posts/social-mutations';
import { useCreateGalleryTask } from '@/features/gallery/tasks/mutations';
import { apiClient } from '@/lib/api-client';
import { ApiError, NoAnswerError } from '@/lib/api-errors';
import { pause } from '@/lib/pause';
import { queryClient } from '@/lib/query-client';
import { cacheStorage } from '@/lib/storage';

import { runGallery } from '../../tests/support/unit-gallery';
import { makeOnce } from './make-once';

const app = runGallery();

type Write = { mutateAsync: (input: never) => Promise<unknown> };
type Case = [name: string, hook: () => Write, input: unknown, send: string, look: string];

const ADDRESS = {
  receiverName: 'Lin Xi',
  receiverPhone: '13800138000',
  province: '浙江省',
  city: '杭州市',
  district: '西湖区',
  street: null,
  detailAddress: '1',
  label: null,
  isDefault: false,
};
const LINE = { skuId: 'koi-tee-white-m', quantity: 1 };
const OWN_POSTS = '/gallery/users/linxi/posts';
const COMMENTS = '/gallery/posts/talk/comments';
const CASES: Case[] = [
  [
    'a withdrawal',
    useSubmitWithdrawal,
    { amount: '20.00', payoutAccountId: 'first' },
    '/withdrawals',
    '/withdrawals',
  ],
  [
    'a payout account',
    useAddAlipayAccount,
    { alipayLogonId: 'xi@example.com', holderName: '林溪' },
    '/payout-accounts',
    '/payout-accounts',
  ],
  ['a comment', () => useCreatePostComment('talk'), { content: 'Yes' }, COMMENTS, COMMENTS],
  ['a repost', () => useReblogPost('talk'), {}, '/gallery/posts/talk/reblog', OWN_POSTS],
  [
    'a post',
    useCreateGalleryPost,
    { communityId: 'pets', content: 'A cat', status: 'PUBLISHED' },
    '/gallery/posts',
    OWN_POSTS,
  ],
  ['a piece in the cart', useAddToCart, LINE, '/cart/items', '/cart'],
  ['many pieces in the cart', useBatchAddToCart, [LINE], '/cart/items/batch', '/cart'],
  ['an address', useCreateAddress, ADDRESS, '/addresses', '/addresses'],
  [
    'a generation',
    useCreateGalleryTask,
    { templateId: 'prompt-midcentury', values: {}, aspectRatio: '1:1' },
    '/gallery/tasks',
    '/gallery/tasks',
  ],
];

/** What becomes of the write, whether it can be looked for, how each press ends, and what was sent. */
const TROUBLES = [
  ['loses its answer', { loseAnswer: true }, true, [true], 1],
  ['fails after it was made', { status: 500, acts: true }, true, [true], 1],
  ['fails before it was made', { status: 500 }, true, [false, true], 2],
  ['loses its answer while nobody can look', { loseAnswer: true }, false, [false, false, true], 1],
] as const;

/** Mounts the write, and counts from now on what is sent, and what is there. */
async function open([, hook, , send, look]: Case) {
  app.seed({
    payoutAccounts: { linxi: [{ id: 'first', isDefault: true }] },
    galleryPosts: { posts: [{ id: 'talk', author: 'shuyao', content: 'Talk' }] },
  });
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(hook);
  const sent = () => app.calls(`POST ${send}`).length;
  const made = async () =>
    thingsIn((await apiClient.get(look, { params: { pageSize: '100' } })) as Answer);
  const [sentBefore, madeBefore] = [sent(), await made()];
  return {
    /** Whether the user hears that it is done. */
    press: (wish: unknown) =>
      act(() =>
        result.current.mutateAsync(wish as never).then(
          () => true,
          () => false,
        ),
      ),
    count: async () => ({ sent: sent() - sentBefore, made: (await made()) - madeBefore }),
    unmount,
  };
}

describe.each(CASES)('%s', (...kind) => {
  const [, , input, send, look] = kind;
  test.each(TROUBLES)('that %s is made once', async (_case, fate, canLook, expected, sent) => {
    const { press, count, unmount } = await open(kind);
    app.switches.arm(`POST ${send}`, { ...fate, hidesIn: canLook ? undefined : `GET ${look}` });
    const ends = [await press(input)];
    if (!canLook) {
      app.switches.arm(`GET ${look}`, { status: 503, times: 9 });
      ends.push(await press(input));
      app.switches.disarm();
    }
    if (!ends.at(-1)) ends.push(await press(input));

    expect(ends).toEqual(expected);
    expect(await count()).toEqual({ sent, made: 1 });
    await unmount();
  });
});

/** Something else of the same kind, and how many things both are together. */
const OTHERS: Record<string, [other: unknown, made?: number]> = {
  'a withdrawal': [{ amount: '10.00', payoutAccountId: 'first' }],
  'a comment': [{ content: 'No' }],
  'a post': [
    {
      communityId: 'pets',
      content: 'A cat',
      images: [{ url: '/cat.jpg', width: 40, height: 40 }],
      status: 'PUBLISHED',
    },
  ],
  'a piece in the cart': [{ ...LINE, quantity: 2 }, 3],
  'many pieces in the cart': [[LINE, { skuId: 'koi-tee-white-l', quantity: 1 }], 3],
  'an address': [{ ...ADDRESS, detailAddress: '2' }],
  'a generation': [{ templateId: 'prompt-midcentury', values: {}, aspectRatio: '3:4' }],
};

describe.each(CASES.filter(([name]) => name in OTHERS))('%s', (...kind) => {
  const [name, , input, send, look] = kind;
  const [other, made = 2] = OTHERS[name]!;
  test.each([
    ['was made without an answer', { loseAnswer: true, hidesIn: `GET ${look}` }, 2],
    ['may still be made', { status: 503 }, 3],
  ])('that %s is told from the next one', async (_case, fate, sent) => {
    const { press, count, unmount } = await open(kind);
    app.switches.arm(`POST ${send}`, fate);
    const ends = [await press(input), await press(other)];
    // Sooner, it would wait for a server that may still be at work on money.
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 10_000);
    ends.push(await press(input));
    expect(ends).toEqual([false, true, true]);
    expect(await count()).toEqual({ sent, made });
    await unmount();
  });
});

type Thing = { id: string; text: string };

/** A palette that is made, with the fates of its calls one after the other. */
function openPalettes(before: Thing[] = [], isMoney = false) {
  let palettes = before;
  const add = (id: string) => (palettes = [...palettes, { id, text: 'sea' }]);
  const send = jest.fn<Promise<Thing>, []>();
  const read = jest.fn(async () => palettes);
  const place = { queryKey: ['palettes', Math.random()], queryFn: read };
  const make = (content = 'sea') =>
    makeOnce({
      subject: place.queryKey,
      content,
      isMoney,
      send,
      place,
      alike: (all: Thing[]) => all.filter(({ text }) => text === 'sea'),
      answerWith: ([made]) => made,
    });
  return { add, send, read, make, place };
}

test('what the server ends only after the app has given up is found at the next try', async () => {
  const { add, send, make } = openPalettes();
  send.mockRejectedValue(new NoAnswerError());
  await expect(make()).rejects.toThrow(NoAnswerError);
  add('late');
  expect(await make()).toMatchObject({ id: 'late' });
  expect(send).toHaveBeenCalledTimes(1);
});

test.each([
  ['the server lets the time limit pass', 1, 20_000, new NoAnswerError()],
  ['the connection breaks after a long silence', 1, 12_000, new TypeError()],
  ['a proxy gives up on the server', 1, 10_050, new ApiError(504, '')],
  ['the server cannot be reached', 2, 100, new TypeError()],
  ['neither of its two addresses can be reached', 2, 10_050, new TypeError()],
])('when %s, money is sent %i times in two minutes', async (_case, sent, ms, error) => {
  let now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  const { add, send, make } = openPalettes([], true);
  send.mockImplementation(async () => {
    now += ms;
    throw error;
  });
  // Whoever cannot send it again is told why at once.
  const failure = sent === 1 ? NoAnswerError : error;
  await expect(make()).rejects.toThrow(failure);
  now += 110_000;
  await expect(make()).rejects.toThrow(failure);
  expect(send).toHaveBeenCalledTimes(sent);
  now += 40_000;
  await expect(make()).rejects.toThrow(failure);
  expect(send).toHaveBeenCalledTimes(sent + 1);
  add('late');
  expect(await make()).toMatchObject({ id: 'late' });
});

test('money that leaves just after the connection broke is not sent again', async () => {
  const { add, send, make } = openPalettes([], true);
  send.mockRejectedValue(new TypeError());
  await expect(make()).rejects.toThrow(TypeError);
  const second = make();
  setTimeout(add, 500, 'late');
  expect(await second).toMatchObject({ id: 'late' });
  expect(send).toHaveBeenCalledTimes(1);
});

test('while money may still be on its way, no other amount is sent either', async () => {
  const now = jest.spyOn(Date, 'now');
  const [first, other] = [openPalettes([], true), openPalettes([], true)];
  first.send.mockImplementation(async () => {
    const later = Date.now() + 20_000;
    now.mockImplementation(() => later);
    throw new NoAnswerError();
  });
  other.send.mockResolvedValue({ id: 'other', text: 'sea' });
  await expect(first.make()).rejects.toThrow(NoAnswerError);
  await expect(other.make()).rejects.toThrow(NoAnswerError);
  const muchLater = Date.now() + 120_000;
  now.mockImplementation(() => muchLater);
  expect(await other.make()).toMatchObject({ id: 'other' });
});

test('an older one with the same content is not taken for it', async () => {
  const { send, make } = openPalettes([{ id: 'older', text: 'sea' }]);
  send.mockRejectedValue(new ApiError(500, ''));
  await expect(make()).rejects.toThrow(ApiError);
  await expect(make()).rejects.toThrow(ApiError);
  expect(send).toHaveBeenCalledTimes(2);
});

test('one that was made before the clock was set back is not taken for it', async () => {
  const { add, send, make } = openPalettes();
  send.mockImplementationOnce(async () => {
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 180_000);
    add('first');
    return { id: 'first', text: 'sea' };
  });
  send.mockRejectedValue(new ApiError(500, ''));
  const [first, second] = await Promise.allSettled([make(), make()]);
  expect([first.status, second.status]).toEqual(['fulfilled', 'rejected']);
});

test.each(['before', 'after'])(
  'a list from before one was made, which comes %s the next try, does not count',
  async (moment) => {
    const { add, send, read, make } = openPalettes();
    let show = (_palettes: Thing[]) => {};
    read.mockReturnValueOnce(new Promise((resolve) => (show = resolve)));
    send.mockImplementationOnce(async () => add('first')[0]!);
    await make();
    send.mockRejectedValue(new ApiError(503, ''));
    if (moment === 'before') show([]);
    await pause(0);
    const next = make();
    show([]);
    await expect(next).rejects.toThrow(ApiError);
  },
);

test('a list is read again when something else that was made there breaks off its read', async () => {
  const { add, send, read, make, place } = openPalettes();
  send.mockImplementationOnce(async () => add('first')[0]!);
  await make();
  read.mockReturnValueOnce(new Promise(() => {}));
  const other = makeOnce({
    subject: 'other',
    send: async () => add('other'),
    place,
    alike: () => [],
  });
  send.mockRejectedValue(new TypeError());
  const next = make();
  await other;
  await expect(next).rejects.toThrow(TypeError);
});

test('what came of another try that looks the same is not taken for it', async () => {
  const { add, send, read, make } = openPalettes();
  send.mockRejectedValue(new ApiError(503, ''));
  read.mockResolvedValueOnce([]).mockRejectedValueOnce(new TypeError());
  await expect(make('first')).rejects.toThrow(ApiError);
  add('late');
  await expect(make('second')).rejects.toThrow(ApiError);
  expect(await make('first')).toMatchObject({ id: 'late' });
});

test('a full phone makes it once all the same, and once more when it is wanted again', async () => {
  const set = jest.spyOn(cacheStorage, 'set').mockImplementation(() => {
    throw new Error('No space left');
  });
  const { add, send, read, make } = openPalettes();
  const lose = () => {
    read.mockResolvedValueOnce([]).mockRejectedValueOnce(new TypeError());
    send.mockRejectedValueOnce(new TypeError());
  };
  lose();
  await expect(make()).rejects.toThrow(TypeError);
  add('late');
  expect(await make()).toMatchObject({ id: 'late' });
  send.mockImplementationOnce(async () => add('next').at(-1)!);
  expect(await make()).toMatchObject({ id: 'next' });
  set.mockRestore();
});

test('a late answer breaks off nothing that the next user reads', async () => {
  await app.signInAs('linxi');
  const { send, read, make, place } = openPalettes();
  let answer = (_made: Thing) => {};
  send.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const made = make();
  await waitFor(() => expect(send).toHaveBeenCalled());
  await app.signInAs('shuyao');
  let show = (_palettes: Thing[]) => {};
  read.mockReturnValueOnce(new Promise((resolve) => (show = resolve)));
  const reading = queryClient.fetchQuery(place);
  answer({ id: 'new', text: 'sea' });
  await made;
  show([]);
  expect(await reading).toEqual([]);
});

test('nobody waits for what only a rare case needs', async () => {
  const { send, read, make } = openPalettes();
  await app.signInAs('linxi');
  send.mockRejectedValueOnce(new ApiError(409, ''));
  send.mockResolvedValue({ id: 'new', text: 'sea' });
  await expect(make()).rejects.toThrow(ApiError);
  await make();
  expect(read).toHaveBeenCalledTimes(1);

  const stuck = openPalettes();
  stuck.read.mockReturnValue(new Promise(() => {}));
  stuck.send.mockResolvedValue({ id: 'new', text: 'sea' });
  expect(await stuck.make()).toMatchObject({ id: 'new' });
});

type Answer = { data: { items?: { quantity?: number }[]; comments?: unknown[] } | unknown[] };
/** How many there are in a list, or pieces in a cart. */
function thingsIn({ data }: Answer): number {
  if (Array.isArray(data)) return data.length;
  const { items, comments = [] } = data;
  return items ? items.reduce((sum, { quantity = 1 }) => sum + quantity, 0) : comments.length;
}
