import sharp from 'sharp';

import {
  inboxMessageSchema,
  listInboxMessagesResultSchema,
} from '../../src/features/notifications/inbox/schema';
import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();
const { as } = backend;

const ids = (items: { id: string }[]) => items.map(({ id }) => id);
const poster = { templateId: 'prompt-poster', values: { line: '慢慢来' }, aspectRatio: '3:4' };

test('a generation queues, runs and ends in a work of the proportions asked for', async () => {
  const call = await as('linxi');
  const { balance } = (await call('GET /gallery/credits')).data;
  const { taskId } = (await call('POST /gallery/tasks', { ...poster, aspectRatio: '1:2' })).data;
  const look = async () => (await call(`GET /gallery/tasks/${taskId}`)).data;
  const hasRunning = async () => (await call('GET /gallery/tasks')).data.hasRunning;

  expect(await look()).toMatchObject({ phase: 'running', status: 'PENDING', workId: null });
  await backend.moveClock(7000);
  expect((await look()).progress).toMatchObject({ stage: 'rendering', stageIndex: 2 });
  // The picture is there a moment before its work.
  await backend.moveClock(5000);
  expect(await look()).toMatchObject({
    phase: 'succeeded',
    workId: null,
    needsContinuePolling: true,
  });
  expect(await hasRunning()).toBe(true);
  await backend.moveClock(2000);
  const task = await look();
  expect(task).toMatchObject({ needsContinuePolling: false, workStatus: 'DRAFT' });
  expect(await hasRunning()).toBe(false);

  expect((await call(`GET /gallery/works/${task.workId}`)).data.ratio).toBe(2);
  expect((await call('GET /user-assets')).data.items[0].url).toBe(task.resultUrl);
  expect((await call('GET /inbox?tab=system')).data.messages[0].workId).toBe(task.workId);
  expect((await call('GET /gallery/credits')).data.balance).toBe(balance - 4);
});

test('a failed generation gives the credits back and can be tried once more', async () => {
  const call = await as('linxi');
  await backend.seed({ galleryTasks: { next: [{ errorCode: 'QUEUE_STALLED', duration: 9000 }] } });
  const { balance } = (await call('GET /gallery/credits')).data;
  const { taskId } = (await call('POST /gallery/tasks', poster)).data;
  expect((await call(`POST /gallery/tasks/${taskId}/retry`)).code).toBe('INVALID_STATE');
  await backend.moveClock(9000);
  const failed = (await call(`GET /gallery/tasks/${taskId}`)).data;
  expect(failed).toMatchObject({
    phase: 'failed',
    errorCode: 'QUEUE_STALLED',
    credits: { refunded: 4 },
  });
  expect((await call('GET /gallery/credits')).data.balance).toBe(balance);

  expect((await call(`POST /gallery/tasks/${taskId}/retry`)).data.taskId).not.toBe(taskId);
  expect((await call('GET /gallery/credits')).data.balance).toBe(balance - 4);
});

test.each([
  ['an unknown template', { templateId: 'none' }, 'NOT_FOUND'],
  ['a retired template', { templateId: 'prompt-aura' }, 'TEMPLATE_UNAVAILABLE'],
  [
    'a prompt where none is allowed',
    { templateId: 'prompt-stickers', promptOverride: '猫' },
    'PROMPT_OVERRIDE_NOT_ALLOWED',
  ],
  ['a picture of somebody else', { values: { photo: ['asset-9999'] } }, 'NOT_FOUND'],
  ['words that do not pass', { values: { line: '违禁' } }, 'CONTENT_REJECTED'],
  ['no proportions', { aspectRatio: '' }, 'INVALID_INPUT'],
])('refuses a generation with %s', async (_case, change, code) => {
  const call = await as('linxi');
  expect((await call('POST /gallery/tasks', { ...poster, ...change })).code).toBe(code);
});

test('a work goes public in a post, back with the post, and away for good', async () => {
  const call = await as('linxi');
  const guest = await as();
  const work = (await call('GET /gallery/me/publications')).data.find(
    (one: Json) => one.status === 'DRAFT',
  );
  expect((await guest(`GET /gallery/works/${work.id}`)).code).toBe('NOT_FOUND');
  const publication = {
    taskId: work.sourceTaskId,
    title: '新的一张',
    tags: ['猫'],
    postText: '第一张 #猫',
    commentsEnabled: true,
  };
  const { postId } = (await call('POST /gallery/works/publish', publication)).data;
  expect((await call('POST /gallery/works/publish', publication)).code).toBe('ALREADY_PUBLISHED');
  expect((await guest(`GET /gallery/posts/${postId}`)).data.postWorks[0].id).toBe(work.id);
  expect(
    ids(
      (await guest('GET /gallery/feed?sort=latest')).data.items.map((item: Json) => item.data),
    )[0],
  ).toBe(postId);

  const stranger = await as('shuyao');
  expect((await stranger(`PATCH /gallery/posts/${postId}`, { status: 'DRAFT' })).code).toBe(
    'FORBIDDEN',
  );
  await call(`PATCH /gallery/posts/${postId}`, { status: 'DRAFT' });
  expect((await call(`GET /gallery/posts/${postId}`)).code).toBe('NOT_FOUND');
  expect((await call(`GET /gallery/works/${work.id}`)).data.status).toBe('DRAFT');
  expect(ids((await call('GET /gallery/drafts')).data)).toEqual([postId]);

  await call(`POST /gallery/works/${work.id}/archive`);
  expect((await call(`GET /gallery/tasks/${work.sourceTaskId}`)).data.workStatus).toBe('ARCHIVED');
});

test('comments stand newest first, replies oldest first, and people hear of them', async () => {
  await backend.seed({
    galleryPosts: { posts: [{ id: 'talk', author: 'linxi', content: '聊聊' }] },
  });
  const call = await as('shuyao');
  const say = async (content: string, more = {}) => {
    await backend.moveClock(1000);
    await call('POST /gallery/posts/talk/comments', { content, ...more });
    return (await call('GET /gallery/posts/talk/comments')).data.comments[0].id;
  };
  const first = await say('第一条');
  const second = await say('第二条');
  await say('回复一', { parentId: first });
  await say('回复二', { parentId: first });
  const { comments } = (await call('GET /gallery/posts/talk/comments')).data;
  expect(ids(comments)).toEqual([second, first]);
  expect(comments[1].replies.map(({ content }: Json) => content)).toEqual(['回复一', '回复二']);
  await call(`PUT /gallery/posts/talk/comments/${first}/like`);
  await call('PUT /gallery/posts/talk/like');
  expect((await call('GET /gallery/posts/talk')).data).toMatchObject({
    comments: 4,
    likeCount: 1,
    viewerLiked: true,
  });

  const [message] = (await (await as('linxi'))('GET /inbox?tab=interaction')).data.messages;
  expect(message).toMatchObject({
    type: 'gallery.post.liked',
    actorUsername: 'shuyao',
    link: '/post/talk',
    readAt: null,
  });
});

test('what somebody is told to have been said stands below the post', async () => {
  const call = await as('linxi');
  const { messages } = (await call('GET /inbox?tab=interaction&limit=100')).data;
  const told = messages.filter(
    ({ type, link }: Json) => /commented|replied/.test(type) && link.startsWith('/post/'),
  );
  expect(told.length).toBeGreaterThan(5);
  for (const { link, body, actorUsername } of told) {
    const { comments } = (
      await call(`GET /gallery${link.replace('post', 'posts')}/comments?limit=100`)
    ).data;
    const said = comments.flatMap((root: Json) => [root, ...root.replies]);
    const words = said.map(({ author, content }: Json) => [author.username, content]);
    expect(words).toContainEqual([actorUsername, body]);
  }
});

test('the community offers the cases that screens have to cope with', async () => {
  const call = await as();
  const hot = async (seed: string) => {
    const pages = await Promise.all(
      [0, 1, 2].map((page) => call(`GET /gallery/feed?sort=hot&page=${page}&seed=${seed}`)),
    );
    expect(pages.map(({ data }) => data.hasMore)).toEqual([true, true, false]);
    return ids(pages.flatMap(({ data }) => data.items));
  };
  const order = await hot('a');
  expect(await hot('a')).toEqual(order);
  expect(await hot('b')).not.toEqual(order);
  expect(new Set(order).size).toBe(order.length - 1);

  const tagged = (await call(`GET /gallery/feed/tag?name=${encodeURIComponent('碎碎念')}`)).data;
  expect(tagged.items.flatMap(({ data }: Json) => [...data.images, ...data.postWorks])).toEqual([]);
  const later = (
    await call(
      `GET /gallery/feed/tag?name=${encodeURIComponent('碎碎念')}&cursor=${tagged.nextCursor}`,
    )
  ).data;
  expect(later.items.some(({ data }: Json) => data.postWorks.length)).toBe(true);

  const ended = (await call('GET /gallery/features?limit=20&cursor=20')).data;
  expect(new Set(ended.items.map(({ phase }: Json) => phase))).toEqual(new Set(['ended']));
  expect(ended.nextCursor).toBeTruthy();
  expect((await call('GET /gallery/users/shanyue/follows?direction=followers')).code).toBe(
    'FORBIDDEN',
  );

  const all = (await call('GET /gallery/feed?sort=latest&limit=100&cursor=0')).data.items.map(
    ({ data }: Json) => data,
  );
  const reblogs = all.filter(({ reblogOf }: Json) => reblogOf);
  for (const kind of [
    ({ images }: Json) => images.length,
    ({ reblogOf }: Json) => reblogOf.root,
    ({ images, reblogOf }: Json) => !reblogOf.root && !images.length,
  ]) {
    expect(reblogs.some(kind)).toBe(true);
  }
});

test('feeds say no more of a post than its own page', async () => {
  const call = await as();
  const [hot] = (await call('GET /gallery/feed?sort=hot&page=0&seed=a')).data.items;
  const [latest] = (await call('GET /gallery/feed?sort=latest')).data.items;
  expect(hot).toEqual((await call(`GET /gallery/posts/${hot.id}`)).data);
  expect(latest).toEqual({ data: (await call(`GET /gallery/posts/${latest.data.id}`)).data });
});

test('a new post moves no other one in "For you"', async () => {
  const call = await as('linxi');
  const order = async () => {
    const pages = [0, 1, 2].map((page) => call(`GET /gallery/feed?sort=hot&page=${page}&seed=a`));
    return [...new Set(ids((await Promise.all(pages)).flatMap(({ data }) => data.items)))];
  };
  const before = await order();
  const { id } = (await call('POST /gallery/posts', { communityId: 'pets', content: '新的' })).data;
  const after = await order();
  expect(after).toContain(id);
  // The oldest one gave way.
  expect(after.filter((other) => other !== id)).toEqual(
    before.filter((old) => after.includes(old)),
  );
});

test('who reads English meets Chinese only in names', async () => {
  const call = await as();
  const chinese = new Set<string>();
  for (const path of [
    'feed?sort=latest&limit=100',
    'categories',
    'communities',
    'features?limit=50',
    'features/summer',
    'templates?limit=50',
    'template-style-families',
    'users/aju',
    'posts/gone',
    `feed/tag?name=Pets`,
  ]) {
    const headers = { 'Accept-Language': 'en-GB,en;q=0.9' };
    const { status, data, message } = await call(`GET /gallery/${path}`, undefined, headers);
    expect(status === 200 ? data : message).toBeTruthy();
    JSON.stringify([data, message], (key, value) => {
      if (/\p{Script=Han}/u.test(value) && !/^(authorN|n)ame$/.test(key)) chinese.add(value);
      return value;
    });
  }
  expect([...chinese].filter((value) => typeof value === 'string')).toEqual([]);
});

test('readers of Traditional Chinese see their own characters, and find tags by them', async () => {
  const call = await as();
  const headers = { 'Accept-Language': 'zh-Hant' };
  const categories = (await call('GET /gallery/categories', undefined, headers)).data;
  expect(categories.map(({ name }: { name: string }) => name)).toContain('國風');
  const found = await call('GET /gallery/feed/tag?name=國風', undefined, headers);
  expect(found.data.items).not.toEqual([]);
});

test('materials: the last used comes first, and a photo is stored with the sides it is seen with', async () => {
  const call = await as('linxi');
  const first = (await call('GET /user-assets?limit=60')).data;
  const rest = (await call(`GET /user-assets?limit=60&cursor=${first.nextCursor}`)).data;
  expect(first.items.length + rest.items.length).toBe(65);
  await call(`POST /user-assets/${rest.items[0].id}/touch`);
  expect((await call('GET /user-assets')).data.items[0].id).toBe(rest.items[0].id);

  const photo = await sharp({ create: { width: 60, height: 40, channels: 3, background: 'red' } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  const form = new FormData();
  form.append('name', '照片');
  form.append('file', new Blob([new Uint8Array(photo)], { type: 'image/jpeg' }), 'photo.jpg');
  const { asset } = (await call('POST /user-assets', form)).data;
  expect((await call('GET /user-assets')).data.items[0]).toMatchObject({ ...asset, name: '照片' });
  expect(asset).toMatchObject({ width: 40, height: 60 });
  const small = await fetch(`${asset.url}?x-oss-process=image/resize,w_20/format,webp`);
  expect(await sharp(await small.arrayBuffer()).metadata()).toMatchObject({
    width: 20,
    height: 30,
  });

  const broken = new FormData();
  broken.append('file', new Blob(['no picture'], { type: 'image/png' }), 'broken.png');
  expect((await call('POST /user-assets', broken)).code).toBe('INVALID_INPUT');
});

test('the inbox holds messages of every kind, in the form that the app insists on', async () => {
  const call = await as('linxi');
  const kinds = new Set<string>();
  for (let cursor: string | null = '0'; cursor;) {
    const { data } = await call(`GET /inbox?tab=all&limit=20&cursor=${cursor}`);
    const page = listInboxMessagesResultSchema.parse(data);
    for (const { category } of page.messages) kinds.add(category);
    cursor = page.nextCursor;
  }
  expect(kinds).toEqual(new Set(inboxMessageSchema.shape.category.unwrap().options));

  const [first, second] = (await call('GET /inbox?tab=all')).data.messages;
  const unread = (await call('GET /inbox/unread-count?tab=all')).data;
  const read = (body: object) => call('POST /inbox/read', body);
  expect((await read({ ids: [first.id] })).data.unreadCount).toBe(unread - 1);
  expect((await read({})).data.unreadCount).toBe(0);
  const after = (await call('GET /inbox?tab=all')).data.messages;
  expect(after.slice(0, 2).map(({ id }: Json) => id)).toEqual([first.id, second.id]);
});

test('a message calls its sender by the present name, and leads to them', async () => {
  const messages = [{ to: 'linxi', from: 'shuyao', type: 'gallery.user.followed' as const }];
  await backend.seed({ inbox: { messages } });
  await backend.seed({ people: [{ username: 'shuyao', name: '舒舒' }] });
  const call = await as('linxi');
  const [message] = (await call('GET /inbox')).data.messages;
  expect(message).toMatchObject({ title: '舒舒 关注了你', link: '/u/shuyao' });
});
