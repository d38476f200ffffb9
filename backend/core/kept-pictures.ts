import { createHash, randomUUID } from 'node:crypto';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

const MOST_BYTES = 200e6;
const finished = new Map<string, Promise<Buffer>>();
let bytes = 0;

/** The picture of that name, drawn if nobody has drawn it yet. The name says all that it shows. */
export function drawOnce(name: string, draw: () => Promise<Buffer>): Promise<Buffer> {
  const known = finished.get(name);
  // The oldest go first; asking for one again makes it the newest.
  finished.delete(name);
  const file = known ?? readOrDraw(name, draw);
  finished.set(name, file);
  if (!known) {
    file.then(
      (content) => (bytes += content.length),
      () => finished.delete(name),
    );
    for (const [oldest, old] of finished) {
      if (bytes < MOST_BYTES) break;
      finished.delete(oldest);
      void old.then((content) => (bytes -= content.length));
    }
  }
  return file;
}

let folder: string | undefined;

/** What is drawn from now on stays there for other stand-ins, beside this one or after it. */
export function sharePictures(path: string): void {
  folder = path;
}

async function readOrDraw(name: string, draw: () => Promise<Buffer>): Promise<Buffer> {
  // An upload has a new name each time, so nobody would find it again.
  if (!folder || name.startsWith('/uploads/')) return draw();
  const path = join(folder, createHash('sha1').update(name).digest('hex'));
  const known = await readFile(path).catch(() => null);
  if (known) return known;
  const file = await draw();
  // Nobody reads it before it is whole.
  const unfinished = `${path}.${randomUUID()}`;
  await mkdir(folder, { recursive: true });
  await writeFile(unfinished, file);
  await rename(unfinished, path);
  return file;
}
