/*
 * Runs the photo library against a mocked Expo media module, through permission, albums and pages.
 * Each test queues the pages in the order in which they will be asked for, opens the library and
 * compares a short summary of its store. A queued answer serves one request, so an extra or
 * missing request shifts all later ones.
 */
import {
  type Asset,
  getAlbumsAsync,
  getAssetsAsync,
  getPermissionsAsync,
} from 'expo-media-library/legacy';

import { createPhotoLibrary } from './device-photo-library';

// Jest lifts this call above the imports, so the library already gets the mock when it loads.
jest.mock('expo-media-library/legacy', () => ({
  // No change of the photos is ever reported here; the tests start each further load themselves.
  addListener: () => ({ remove: () => {} }),
  getAlbumsAsync: jest.fn(),
  getAssetsAsync: jest.fn(),
  getPermissionsAsync: jest.fn(),
}));

/** The phone's answers to the next questions for a page. An error is one, too. */
function answerPages(...pages: (string[] | Error | Promise<string[]>)[]) {
  for (const [index, page] of pages.entries()) {
    // The position in the queue becomes the cursor, and a page with a single photo counts as the
    // last one.
    jest.mocked(getAssetsAsync).mockImplementationOnce(async () => {
      const ids = await page;
      if (ids instanceof Error) throw ids;
      const assets = ids.map((id) => ({ id, uri: `/DCIM/${id}.jpg` }) as Asset);
      return { assets, endCursor: `${index}`, hasNextPage: ids.length > 1, totalCount: 9 };
    });
  }
}

/**
 * A timeout runs after the promises that are already resolved, so a load with mocked answers is
 * through by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 0));

/**
 * The first page given answers the load that open starts; the others wait for the test.
 */
async function openLibrary(...pages: Parameters<typeof answerPages>) {
  answerPages(...pages);
  const library = createPhotoLibrary();
  library.open();
  await settled();
  const read = () => {
    const { photos, status, moreStatus, hasMore, selectedAlbumId } = library.store.getState();
    return [photos.map(({ id }) => id).join(''), status, moreStatus, hasMore, selectedAlbumId];
  };
  return { ...library, read };
}

beforeEach(() => {
  // Also drops queued answers that a test did not use, which would otherwise reach the next one.
  jest.mocked(getAssetsAsync).mockReset();
  jest.mocked(getAlbumsAsync).mockResolvedValue([{ id: 'sea' }, { id: 'moss' }] as never);
  jest.mocked(getPermissionsAsync).mockResolvedValue({ granted: true } as never);
});

// The failed page is asked for with cursor "0" again, two calls at once make one request, and "b"
// comes twice but is kept once. The fourth loadMore finds no cursor, so there are four requests,
// not five.
test('a page that fails is asked for again, and repeats no photo', async () => {
  const library = await openLibrary(['a', 'b'], new Error('busy'), ['b', 'c', 'd'], ['e']);
  await library.loadMore();
  expect(library.read()).toEqual(['ab', 'ready', 'error', true, null]);
  await Promise.all([library.loadMore(), library.loadMore()]);
  expect(library.read()).toEqual(['abcd', 'ready', 'idle', true, null]);
  await library.loadMore();
  await library.loadMore();
  expect(library.read()).toEqual(['abcde', 'ready', 'idle', false, null]);
  const places = jest.mocked(getAssetsAsync).mock.calls.map(([page]) => page?.after);
  expect(places).toEqual([undefined, '0', '0', '2']);
});

// The second page of all photos is held back until the album has shown "x", and must then change
// nothing.
test('what the album before still brings is dropped', async () => {
  let bring = (_ids: string[]) => {};
  const late = new Promise<string[]>((resolve) => (bring = resolve));
  const library = await openLibrary(['a', 'b'], late, ['x']);
  const more = library.loadMore();
  library.selectAlbum('sea');
  expect(library.read()).toEqual(['', 'loading', 'idle', false, 'sea']);
  await settled();
  bring(['c', 'd']);
  await more;
  expect(library.read()).toEqual(['x', 'ready', 'idle', false, 'sea']);
});

// A failed read keeps "a" beside the error, whereas a refusal clears the photos and also the album
// just selected.
test('photos stay when they cannot be read again, and go with the permission', async () => {
  const library = await openLibrary(['a'], new Error('busy'));
  await library.reload();
  expect(library.read()).toEqual(['a', 'error', 'idle', false, null]);
  jest.mocked(getPermissionsAsync).mockResolvedValue({ granted: false } as never);
  library.selectAlbum('sea');
  await settled();
  expect(library.read()).toEqual(['', 'denied', 'idle', false, null]);
});

// The selection is dropped before the page is read, so the last request already names no album.
test('an album that was deleted gives way to all photos', async () => {
  const library = await openLibrary(['a'], ['x'], ['a', 'b']);
  library.selectAlbum('sea');
  await settled();
  jest.mocked(getAlbumsAsync).mockResolvedValue([{ id: 'moss' }] as never);
  await library.reload();
  expect(library.read()).toEqual(['ab', 'ready', 'idle', true, null]);
  expect(jest.mocked(getAssetsAsync).mock.lastCall?.[0]?.album).toBeUndefined();
});
