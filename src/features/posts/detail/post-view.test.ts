import { galleryPostSchema } from '@/features/gallery/posts/schema';

import { resolvePostView } from './post-view';

const work = (id: string, templateId?: string) => ({ id, title: id, imageUrl: id, templateId });
const works = [work('plain'), work('koi', 'ink'), work('cat', 'toy')];
const photos = [{ url: 'photo' }, { url: 'cat' }];

test.each([
  ['the first work with a template leads', { postWorks: works }, 'gone', 'koi', 'plain koi cat'],
  ['a named work comes first', { postWorks: works }, 'cat', 'cat', 'cat plain koi'],
  ['photos stand in place of works', { postWorks: works, images: photos }, '', 'koi', 'photo cat'],
  [
    'and the named work stands once',
    { postWorks: works, images: photos },
    'cat',
    'cat',
    'cat photo',
  ],
  ['a title of its own stays', { postWorks: works, title: 'Mine' }, 'cat', 'Mine', 'cat plain koi'],
  ['text alone has no title', { content: 'Hello' }, '', null, ''],
])('%s', (_case, fields, workId, title, pages) => {
  const post = galleryPostSchema.parse({ id: 'post', author: { id: 'akin' }, ...fields });
  const view = resolvePostView(post, workId);
  expect(view.title).toBe(title);
  expect(view.pages.map(({ url }) => url).join(' ')).toBe(pages);
});

test('a named work without a template leaves "Remix" to the first one with it', () => {
  const post = galleryPostSchema.parse({ id: 'post', author: { id: 'akin' }, postWorks: works });
  const { leadWork, templateWork } = resolvePostView(post, 'plain');
  expect([leadWork?.id, templateWork?.id]).toEqual(['plain', 'koi']);
});
