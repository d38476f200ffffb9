import { act, waitFor } from '@testing-library/react-native';

import { pageLoader } from '@/data/paging';

import { runGallery } from '../../../../tests/support/unit-gallery';
import {
  useGalleryFollowState,
  useGalleryFollowStates,
  useGalleryUserFollows,
} from '../posts/queries';
import {
  useGalleryTemplate,
  useMatchedGalleryTemplates,
  usePopularTemplates,
} from '../templates/queries';
import { useUserAssets } from '../user-assets/queries';
import {
  useGalleryFeature,
  useGalleryFeatureItems,
  useGalleryFeed,
  useGalleryWorkSearch,
} from './queries';

const app = runGallery();

const queries = (route: string) =>
  app.calls(route).map(({ path }) => Object.fromEntries(new URL(path, 'http://host').searchParams));
const aMoment = () => act(async () => new Promise((resolve) => setTimeout(resolve, 50)));

test('the hot feed keeps one order over its pages, until somebody asks for another', async () => {
  const useHot = () => useGalleryFeed('discover', 'hot');
  const { result, unmount } = await app.mount(useHot, ({ data }) => Boolean(data));
  await act(async () => {
    const loadMore = pageLoader(result.current);
    void loadMore();
    // The second call of a list at its end changes nothing.
    void loadMore();
  });
  await waitFor(() => expect(result.current.data?.pages).toHaveLength(2));
  await act(async () => result.current.refresh());
  const [first, second, third, fourth, ...others] = queries('GET /gallery/feed');
  expect(first).toEqual({ sort: 'hot', page: '0', seed: expect.stringMatching(/^\w{10,}$/) });
  expect(second).toEqual({ ...first, page: '1' });
  expect(third).toEqual({ ...first, seed: expect.not.stringMatching(first!.seed!) });
  expect(fourth).toEqual({ ...third, page: '1' });
  expect(others).toEqual([]);
  await unmount();
});

test('a guest is asked nothing about himself; once signed in, it loads by itself', async () => {
  const { result, unmount } = await app.mount(() => ({
    feed: useGalleryFeed('community', 'following'),
    state: useGalleryFollowState(['b', '', 'a', 'b']),
    assets: useUserAssets(),
    blank: useGalleryWorkSearch('  '),
  }));
  await aMoment();
  const sent = [
    'GET /gallery/feed?sort=following',
    'GET /gallery/follows/state',
    'GET /user-assets',
  ];
  expect(sent.map((route) => app.calls(route).length)).toEqual([0, 0, 0]);
  await act(async () => app.signInAs('linxi'));
  await waitFor(() => expect(result.current.state.data).toEqual([]));
  await waitFor(() => expect(result.current.feed.data).toBeTruthy());
  expect(queries('GET /gallery/follows/state')).toEqual([{ ids: 'a,b' }]);
  expect(app.calls('GET /gallery/search/works')).toEqual([]);
  await unmount();
});

test('in a long list, those far down are followed too', async () => {
  app.seed({ galleryPeople: { following: { linxi: ['shuyao', 'akin'] } } });
  const [first, last] = ['shuyao', 'akin'].map((name) => app.people.named(name).id);
  const others = Array.from({ length: 248 }, (_, index) => `somebody-${index}`);
  const asked = app.calls('GET /gallery/follows/state').length;
  const { result } = await app.mount(
    () => useGalleryFollowStates([first!, ...others, last!]),
    ({ data }) => Boolean(data),
  );
  expect(result.current.data).toEqual([first, last]);
  expect(app.calls('GET /gallery/follows/state')).toHaveLength(asked + 2);
});

test('a hidden list of followers is told apart from a failure', async () => {
  const useHidden = () => useGalleryUserFollows('shanyue', 'followers');
  const { result } = await app.mount(useHidden, ({ isError }) => isError);
  expect(result.current.error).toMatchObject({ code: 'FORBIDDEN' });
});

test('a template from a list opens without a request', async () => {
  const popular = await app.mount(usePopularTemplates, ({ data }) => Boolean(data));
  const { templateId, template } = popular.result.current.data![0]!;
  const asked = app.calls('GET /gallery/templates/:id').length;
  const { result } = await app.mount(() => useGalleryTemplate(templateId));
  expect(result.current.data).toEqual(template);
  await aMoment();
  expect(app.calls('GET /gallery/templates/:id')).toHaveLength(asked);

  const useMissing = () => useGalleryFeature('summer/../x?');
  const feature = await app.mount(useMissing, ({ isError }) => isError);
  expect(feature.result.current.error).toMatchObject({ code: 'NOT_FOUND' });
  expect(app.log.calls.at(-1)?.path).toBe('/api/gallery/features/summer%2F..%2Fx%3F');
});

test('a template from a topic opens with its fields, which the topic leaves out', async () => {
  const topic = await app.mount(
    () => useGalleryFeatureItems('summer'),
    ({ data }) => Boolean(data),
  );
  const items = topic.result.current.data!.pages[0]!.items;
  const { template } = items.find((item) => item.type === 'template')!;
  const useOpened = () => useGalleryTemplate(template.id);
  const { result } = await app.mount(useOpened, ({ data }) => Boolean(data));
  expect(result.current.data?.inputs).not.toEqual([]);
});

test('each batch of matched templates leaves out the earlier ones', async () => {
  const assets = await app.mount(useUserAssets, ({ data }) => Boolean(data));
  const { assetId } = assets.result.current.data!.pages[0]!.items[0]!;
  const useMatches = () => useMatchedGalleryTemplates(assetId, 3);
  const { result } = await app.mount(useMatches, ({ data }) => Boolean(data));
  await act(async () => pageLoader(result.current)());
  await waitFor(() => expect(result.current.data?.pages).toHaveLength(2));
  const [first, second] = app.calls('POST /gallery/match').map(({ body }) => body);
  expect(first).toEqual({ assetId, limit: 3 });
  const seen = result.current.data?.pages[0]?.results.map(({ templateId }) => templateId);
  expect(second).toEqual({ assetId, limit: 3, excludeTemplateIds: seen });
});
