/*
 * Checks the order and the names of album tabs. Cases give albums as title and count, and
 * `titlesOf` answers with the place in the input and the title, so one comparison covers both.
 */
import { getPhotoAlbumOptions } from './photo-album-options';

const ENGLISH: Record<string, string> = {
  '5cP503': 'Camera',
  NQJnp_: 'Screenshots',
  't5JJx-': 'Images',
  E9UCLb: 'Downloads',
};
/**
 * Only numbered titles bring values, such as "Camera 2". An id that the table lacks comes back as
 * it is.
 */
const translate = ({ id, values }: { id: string; values?: Record<string, unknown> }) =>
  values ? `${values.title} ${values.number}` : (ENGLISH[id] ?? id);

const titlesOf = (albums: [title: string, count?: number][], reserved?: string[]) =>
  getPhotoAlbumOptions(
    albums.map(([title, assetCount], index) => ({ id: String(index), title, assetCount })),
    translate,
    reserved,
  ).map(({ id, title }) => `${id} ${title}`);

// In the second case album 1 has 20 photos against 10 and takes "Camera" first. Album 0 finds that
// name used and becomes "Camera 2", yet keeps its place in front.
test.each([
  [
    'known kinds come first',
    [['Travel'], ['Pictures'], ['Screenshots']],
    ['2 Screenshots', '1 Images', '0 Travel'],
  ],
  [
    'the largest of a kind has its name',
    [
      ['Camera', 10],
      ['Camera', 20],
    ],
    ['0 Camera 2', '1 Camera'],
  ],
  [
    'names of one kind, however written',
    [
      ['DCIM/Screen_Shots/', 3],
      ['截屏', 1],
    ],
    ['0 Screenshots', '1 截屏'],
  ],
  [
    'the same name again is numbered',
    [['Travel'], ['travel'], ['Travel']],
    ['0 Travel', '1 travel 2', '2 Travel 3'],
  ],
] as [string, [string, number?][], string[]][])('%s', (_case, albums, expected) => {
  expect(titlesOf(albums)).toEqual(expected);
});

test('no album reads like a tab that is always there', () => {
  expect(titlesOf([['ALL photos']], ['All photos'])).toEqual(['0 ALL photos 2']);
});

test('an album that is listed twice is one', () => {
  const album = { id: 'a', title: 'Travel' };
  expect(getPhotoAlbumOptions([album, { ...album, title: 'Other' }], translate)).toEqual([album]);
});
