/*
 * Runs the mutations on works together with the queries that they refresh, inside the app from
 * `runGallery`. One test looks at the address that a request goes to, the other takes a single
 * draft through rejection, publication and archiving. The steps of the second build on each other,
 * because they share one work and its cached copy.
 */
import { act, waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../../tests/support/unit-gallery';
import {
  useArchiveOwnGalleryWork,
  usePublishOwnGalleryWork,
  useTrackGalleryWorkView,
} from './mutations';
import { useGalleryWork, useMyGalleryWorks } from './queries';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

test('opening a link with a strange id counts a view of that id, and archives nothing', async () => {
  const { result } = await app.mount(() => useTrackGalleryWorkView('w1/archive?'));
  await act(async () => result.current.mutate());
  await waitFor(() => expect(result.current.isError).toBe(true));
  // The slash and the question mark of the id are escaped, so `/view` remains the last segment and
  // the id can't turn the request into one to `/archive`.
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
  // With a task id the work goes through `/publish`. The blank `postText` and the empty
  // `communityId` are dropped, so neither appears in the body expected below.
  const ofTask = { ...publication, taskId: draft?.sourceTaskId, communityId: '' };
  app.seed({ galleryWorks: { nextReview: { status: 'REJECTED', rejectReason: 'dark' } } });
  // Holds back the refetch, so that the rejected status below comes from the mutation's `apply`.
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
  // Without a task id only the visibility is changed, and `postId` is null.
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
