import { act, waitFor } from '@testing-library/react-native';

import { cacheFolder, writeFile } from '@/platform/files';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useMyGalleryCategoryOrder } from '../feeds/feed-queries';
import { galleryGet } from '../gallery-api';
import { useMyGalleryCreditBalance, useMyGalleryTasks } from '../template-queries';
import { useUserAssets } from '../user-asset-queries';
import {
  useArchiveOwnGalleryWork,
  useCreateGalleryPost,
  useCreateGalleryTask,
  usePublishOwnGalleryWork,
  useSaveMyGalleryCategoryOrder,
  useTrackGalleryWorkView,
  useUploadUserAsset,
} from './content-mutations';
import { useGalleryWork, useMyGalleryWorks } from './post-queries';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

const generation = { templateId: 'prompt-poster', values: { line: '慢慢来' }, aspectRatio: '3:4' };

test('a generation whose answer is lost exists once, and is paid for once', async () => {
  const { result, unmount } = await app.mount(
    () => ({
      tasks: useMyGalleryTasks().data?.items.length,
      balance: useMyGalleryCreditBalance().data?.balance,
      create: useCreateGalleryTask(),
    }),
    ({ tasks, balance }) => tasks !== undefined && balance !== undefined,
  );
  const tasks = result.current.tasks!;
  const balance = result.current.balance!;
  app.switches.arm('POST /gallery/tasks', { loseAnswer: true });
  await act(async () => result.current.create.mutate(generation));
  await waitFor(() => expect(result.current.create.isError).toBe(true));
  // It shows without being asked for again.
  await waitFor(() => expect(result.current.tasks).toBe(tasks + 1));

  await act(async () => result.current.create.mutateAsync(generation));
  await waitFor(() => expect(result.current.balance).toBe(balance - 4));
  expect(result.current.tasks).toBe(tasks + 1);
  await act(async () => result.current.create.mutateAsync(generation));
  await waitFor(() => expect(result.current.tasks).toBe(tasks + 2));
  await unmount();
});

test('refused for want of credits, a generation brings the true balance', async () => {
  const { result, unmount } = await app.mount(
    () => ({ balance: useMyGalleryCreditBalance().data?.balance, create: useCreateGalleryTask() }),
    ({ balance }) => balance !== undefined,
  );
  app.seed({ galleryTasks: { credits: { linxi: 1 } } });
  await act(async () => result.current.create.mutate(generation));
  await waitFor(() => expect(result.current.create.isError).toBe(true));
  expect(result.current.balance).toBe(1);
  await unmount();
});

test('opening a link with a strange id counts a view of that id, and archives nothing', async () => {
  const { result } = await app.mount(() => useTrackGalleryWorkView('w1/archive?'));
  await act(async () => result.current.mutate());
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(app.log.calls.at(-1)?.path).toBe('/api/gallery/works/w1%2Farchive%3F/view');
});

test('an own work is published, shows so at once, and can be put away', async () => {
  const works = await app.mount(useMyGalleryWorks, ({ data }) => Boolean(data));
  const draft = works.result.current.data?.find(({ status }) => status === 'DRAFT');
  const workId = draft!.id;
  const { result } = await app.mount(
    () => ({
      work: useGalleryWork(workId).data,
      publish: usePublishOwnGalleryWork(),
      archive: useArchiveOwnGalleryWork(workId),
    }),
    ({ work }) => Boolean(work),
  );
  const publication = { workId, title: 'New', postText: ' ', tags: [], commentsEnabled: true };
  const ofTask = { ...publication, taskId: draft?.sourceTaskId, communityId: '' };
  app.seed({ galleryWorks: { nextReview: { status: 'REJECTED', rejectReason: 'dark' } } });
  const refreshed = app.hold(`GET /gallery/works/${workId}`);
  await act(async () => result.current.publish.mutateAsync(ofTask));
  expect(app.calls('POST /gallery/works/publish').at(-1)?.body).toEqual({
    taskId: draft?.sourceTaskId,
    title: 'New',
    tags: [],
    commentsEnabled: true,
  });
  await waitFor(() =>
    expect(result.current.work).toMatchObject({ status: 'REJECTED', rejectReason: 'dark' }),
  );
  await refreshed();
  await act(async () =>
    expect(await result.current.publish.mutateAsync(publication)).toEqual({
      workId,
      status: 'PUBLISHED',
      rejectReason: null,
      postId: null,
    }),
  );
  await act(async () => result.current.archive.mutateAsync());
  await waitFor(() => expect(result.current.work?.status).toBe('ARCHIVED'));
});

test('posts, the order of categories and materials are kept', async () => {
  const photo = `${cacheFolder}uploads/cat.png`;
  // The smallest picture there is.
  writeFile(
    photo,
    Uint8Array.from(atob(PIXEL), (char) => char.charCodeAt(0)),
  );
  const { result } = await app.mount(
    () => ({
      order: useMyGalleryCategoryOrder().data?.categoryKeys,
      saveOrder: useSaveMyGalleryCategoryOrder(),
      post: useCreateGalleryPost(),
      assets: useUserAssets().data?.pages[0]?.items,
      upload: useUploadUserAsset(),
    }),
    ({ order, assets }) => Boolean(order && assets),
  );
  const keys = [...result.current.order!].reverse();
  const asked = app.calls('GET /gallery/me/category-order').length;
  await act(async () => result.current.saveOrder.mutateAsync(keys));
  await waitFor(() => expect(result.current.order).toEqual(keys));
  expect(app.calls('GET /gallery/me/category-order')).toHaveLength(asked);

  const post = { communityId: 'pets', content: 'a cat', status: 'PUBLISHED' } as const;
  app.switches.arm('POST /gallery/posts', { loseAnswer: true });
  await act(async () => expect(result.current.post.mutateAsync(post)).rejects.toThrow());
  await act(async () =>
    expect(await result.current.post.mutateAsync(post)).toMatchObject({ content: 'a cat' }),
  );
  // The second call only brought the answer that the first had lost.
  const { items } = (await galleryGet('/api/gallery/posts', { communityId: 'pets' })) as {
    items: (typeof post)[];
  };
  expect(items.filter(({ content }) => content === post.content)).toHaveLength(1);
  await act(async () => {
    const { asset } = await result.current.upload.mutateAsync({ fileUri: photo, name: '' });
    await waitFor(() => expect(result.current.assets?.[0]).toEqual(asset));
  });
  expect(app.calls('POST /user-assets').at(-1)?.body).toEqual({});
});

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
