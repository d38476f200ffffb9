import { initI18n } from '@/lib/i18n/i18n';

import {
  hasGalleryPostCover,
  resolveGalleryPostCover,
  resolvePostDisplayContent,
} from './post-display';
import { galleryPostSchema } from './schema';

beforeAll(() => initI18n());

const author = { id: 'u1', name: 'Lin', username: 'lin' };
const image = { url: 'https://a/1.png', width: 800, height: 600 };
const work = {
  id: 'w1',
  title: 'Moss',
  imageUrl: 'https://a/2.png',
  imageWidth: 3,
  imageHeight: 4,
};
const post = (fields: object) => galleryPostSchema.parse({ id: 'p', author, ...fields });
const root = { id: 'r', title: 'Source', content: 'Its text', images: [image] };

test.each([
  ['typed title', { title: ' Sea ', postWorks: [work], content: 'Hello' }, 'Sea'],
  [
    'title of a work that can be shown',
    { title: '  ', postWorks: [{ ...work, title: 'Gone', unavailable: true }, work] },
    'Moss',
  ],
  ['first line of the text', { content: '\n\nHello\r\nWorld' }, 'Hello'],
  ['standing title', {}, '分享了一件作品'],
])('the title is the %s', (_case, fields, title) => {
  expect(resolvePostDisplayContent(post(fields)).title).toBe(title);
});

test.each([
  [
    'without pictures shows its source with the own words beside it',
    { content: ' Look ', reblogOf: { author, root }, postWorks: [{ ...work, unavailable: true }] },
    {
      title: 'Source',
      quotesSource: true,
      commentary: 'Look',
      attribution: { rootPostId: 'r', sourceUnavailable: false },
    },
  ],
  [
    'with pictures shows itself',
    { content: 'Mine', images: [image], reblogOf: { author, root: null }, rootPostId: 'r' },
    {
      title: 'Mine',
      quotesSource: false,
      commentary: null,
      attribution: { rootPostId: 'r', sourceUnavailable: false },
    },
  ],
  [
    'of a deleted post shows the copy that was kept',
    { reblogOf: { author, root: null, contentPreview: 'Kept' }, rootPostId: 'r' },
    { title: 'Kept', images: [], commentary: null, attribution: { sourceUnavailable: true } },
  ],
])('a reblog %s', (_case, fields, expected) => {
  expect(resolvePostDisplayContent(post(fields))).toMatchObject(expected);
});

test.each([
  ['the first picture', { images: [image], postWorks: [work] }, 'p:image:0'],
  [
    'the first work when the first picture has no size',
    { images: [{ ...image, height: 0 }, image], postWorks: [work] },
    'p:work:w1',
  ],
  [
    'none when the first work has no address',
    { postWorks: [{ ...work, imageUrl: '  ' }, work] },
    undefined,
  ],
])('the cover is %s', (_case, fields, key) => {
  const given = post(fields);
  expect(resolveGalleryPostCover('p', resolvePostDisplayContent(given))?.key).toBe(key);
  expect(hasGalleryPostCover(given)).toBe(key !== undefined);
});
