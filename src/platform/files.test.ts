import type { Feature } from '../../backend/core/feature';
import { startStandIn } from '../../tests/support/unit-stand-in';
import {
  cacheFolder,
  copyFile,
  deleteFile,
  displayUri,
  documentFolder,
  downloadFile,
  fileExists,
  fileSize,
  listFolder,
  openFile,
  readFile,
  safeFileName,
  takeInFile,
  writeFile,
  writePieces,
} from './files';

const text = async (uri: string) => Buffer.from(await readFile(uri)).toString();

test('files are written with their folders, replaced, copied and deleted', async () => {
  const folder = `${documentFolder}drafts/d1/`;
  writeFile(`${folder}a.txt`, 'one');
  writeFile(`${folder}a.txt`, 'three');
  copyFile(`${folder}a.txt`, `${cacheFolder}b.txt`);
  expect(await text(`${cacheFolder}b.txt`)).toBe('three');
  expect(fileSize(`${folder}a.txt`)).toBe(5);
  expect(listFolder(`${documentFolder}drafts`)).toEqual(['d1']);
  deleteFile(folder);
  deleteFile(folder);
  expect(fileExists(`${folder}a.txt`)).toBe(false);
  expect(listFolder(folder)).toEqual([]);
  expect(fileSize(folder)).toBe(0);
});

test('a large file is read and written in pieces', async () => {
  const [from, to] = [`${cacheFolder}long.txt`, `${cacheFolder}short.txt`];
  writeFile(from, 'one two three');
  const file = await openFile(from);
  await writePieces(
    to,
    (async function* () {
      yield file.read(8, 5);
      yield file.read(3, 5);
      yield file.read(0, 3);
      yield file.read(11, 99);
    })(),
  );
  file.close();
  expect(file.size).toBe(13);
  expect(await text(to)).toBe('three two oneee');
});

test('when a piece cannot be had, the file stays as it was', async () => {
  const uri = `${cacheFolder}pieces/whole.txt`;
  writeFile(uri, 'whole');
  const pieces = (async function* () {
    yield Buffer.from('half');
    throw new Error('gone');
  })();
  await expect(writePieces(uri, pieces)).rejects.toThrow('gone');
  expect(await text(uri)).toBe('whole');
  expect(listFolder(`${cacheFolder}pieces`)).toEqual(['whole.txt']);
});

test('a picture that was changed is shown under another address', async () => {
  const uri = `${cacheFolder}cat%231.png`;
  const write = (content: string) => {
    writeFile(uri, content);
    return displayUri(uri);
  };
  const before = write('old');
  expect(displayUri(uri)).toBe(before);
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(write('new')).not.toBe(before);
  expect(new URL(before).pathname).toBe(new URL(uri).pathname);
  expect(displayUri(`${cacheFolder}gone.png`)).toBe(`${cacheFolder}gone.png`);
});

test('what another package has made is taken over', async () => {
  const made = `${cacheFolder}ImagePicker/1.jpeg`;
  writeFile(made, 'photo');
  await takeInFile(made, `${cacheFolder}picked/cat.jpg`);
  expect(await text(`${cacheFolder}picked/cat.jpg`)).toBe('photo');
  expect(fileExists(made)).toBe(false);
});

test.each([
  ['parvelo-1.2.apk', 'parvelo-1.2.apk'],
  ['../../猫 a#1.jpg', '.._..___a_1.jpg'],
  ['..', '_'],
])('the name %s becomes %s', (name, safe) => {
  expect(safeFileName(name)).toBe(safe);
});

describe('a download', () => {
  const picture: Feature = ({ api }) => {
    api.get('/:name', () => new Response('new picture'));
  };
  const target = `${cacheFolder}pictures/cat.png`;
  let standIn: Awaited<ReturnType<typeof startStandIn>>;
  const download = (timeoutMs?: number, path = 'picture') =>
    downloadFile(`${standIn.origin}/api/${path}`, target, { timeoutMs });
  beforeAll(async () => {
    standIn = await startStandIn({ picture });
  });
  beforeEach(() => writeFile(target, 'old'));
  afterAll(() => standIn.stop());

  test.each([
    ['a picture', 'picture?name=a b|%E7%8C%AB', 'picture?name=a%20b%7C%E7%8C%AB'],
    ['any name', '100% cat [1].png', '100%25%20cat%20%5B1%5D.png'],
  ])('of %s replaces the file once it is whole', async (_case, path, asked) => {
    await download(undefined, path);
    expect(await text(target)).toBe('new picture');
    expect(standIn.log.calls.at(-1)?.path).toBe(`/api/${asked}`);
  });

  test.each([
    ['is refused', { status: 404 }, undefined, { name: 'DownloadError', status: 404 }],
    ['breaks off', { loseAnswer: true }, undefined, { message: expect.any(String) }],
    ['takes too long', { delay: 1000 }, 50, { name: 'AbortError' }],
  ])('that %s leaves the old one alone', async (_case, setting, timeoutMs, failure) => {
    standIn.switches.arm('GET /picture', setting);
    await expect(download(timeoutMs)).rejects.toMatchObject(failure);
    expect(await text(target)).toBe('old');
    expect(listFolder(`${cacheFolder}pictures`)).toEqual(['cat.png']);
  });
});
