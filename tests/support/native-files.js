/**
 * What the file system module needs of a phone, over a folder of this machine. The
 * module's own script code runs on top of it as it does in the app.
 */
const { Buffer } = require('node:buffer');
const { createHash } = require('node:crypto');
const fs = require('node:fs');
const { basename, join, resolve } = require('node:path');
const { fileURLToPath, pathToFileURL } = require('node:url');

// Each test file begins with an empty one.
const root = resolve('.cache/phones', process.env.JEST_WORKER_ID ?? '1');
// This happens as the module loads. Worker 2 has `.cache/phones/2`, so workers running side by
// side do not delete each other's files.
fs.rmSync(root, { recursive: true, force: true });
for (const folder of ['documents', 'cache']) fs.mkdirSync(join(root, folder), { recursive: true });
/**
 * The slash at the end lets callers append a name directly.
 */
const folderUri = (name) => `${pathToFileURL(join(root, name))}/`;

/**
 * Only the URI is stored. The path is worked out from it at each use, so changing `uri` is enough
 * to point the object elsewhere.
 */
class Path {
  constructor(uri) {
    this.uri = uri;
  }
  validatePath() {}
  get path() {
    return fileURLToPath(this.uri);
  }
  get exists() {
    return fs.existsSync(this.path);
  }
  get modificationTime() {
    return this.exists ? Math.floor(fs.statSync(this.path).mtimeMs) : 0;
  }
  /**
   * Without `force`, a path that does not exist throws.
   */
  delete() {
    fs.rmSync(this.path, { recursive: true });
  }
}

class FileSystemFile extends Path {
  get size() {
    return this.exists ? fs.statSync(this.path).size : 0;
  }
  get type() {
    return this.uri.endsWith('.png') ? 'image/png' : '';
  }
  write(content, { append = false } = {}) {
    fs.writeFileSync(this.path, content, { flag: append ? 'a' : 'w' });
  }
  copySync(destination) {
    fs.copyFileSync(this.path, destination.path);
  }
  moveSync(destination) {
    fs.renameSync(this.path, destination.path);
    // From here on, size, reads and deletion concern the file at its new place.
    this.uri = destination.uri;
  }
  async bytes() {
    return new Uint8Array(fs.readFileSync(this.path));
  }
  /**
   * Any mode but 'r' empties an existing file or creates a new one.
   */
  open(mode) {
    const file = fs.openSync(this.path, mode === 'r' ? 'r' : 'w');
    return {
      offset: 0,
      size: fs.fstatSync(file).size,
      // Reads from `offset` and moves it on by what was really read: with 10 bytes, offset 8 and
      // count 4, it returns 2 bytes and leaves offset at 10.
      readBytes(count) {
        const bytes = new Uint8Array(count);
        const read = fs.readSync(file, bytes, 0, count, this.offset);
        this.offset += read;
        return bytes.slice(0, read);
      },
      writeBytes: (bytes) => fs.writeSync(file, bytes),
      close: () => fs.closeSync(file),
    };
  }
}

class FileSystemDirectory extends Path {
  create() {
    fs.mkdirSync(this.path, { recursive: true });
  }
  listAsRecords() {
    return fs.readdirSync(this.path, { withFileTypes: true }).map((entry) => ({
      isDirectory: entry.isDirectory(),
      uri: String(pathToFileURL(join(this.path, entry.name))),
    }));
  }
}

/** Sends a file in a form, as the phone does without reading it into memory. */
class FileSystemUploadTask {
  controller = new AbortController();

  cancel() {
    this.controller.abort();
  }
  /**
   * An HTTP error status does not throw; it comes back in the answer like any other. Only a failed
   * or cancelled request rejects.
   */
  async start(url, file, { httpMethod, headers, fieldName, parameters }) {
    const body = new FormData();
    for (const [name, text] of Object.entries(parameters)) body.append(name, text);
    const name = basename(file.path);
    body.append(fieldName, new File([fs.readFileSync(file.path)], name, { type: file.type }));
    const { signal } = this.controller;
    const response = await fetch(url, { method: httpMethod, headers, body, signal });
    const answer = { status: response.status, headers: Object.fromEntries(response.headers) };
    return { ...answer, body: await response.text() };
  }
}

/**
 * Throws on spaces, quotes and the other listed characters, on a "%" without two hex digits, and
 * on square brackets before the "?". So "/a%20b" and "/a?ids[]=1" pass, while "/50%" and "/a[1]"
 * do not.
 */
function checkAddress(url) {
  const isLegal = !/[\s"<>\\^`{|}]|%(?![\da-f]{2})|^[^?]*[[\]]/i.test(url);
  if (!isLegal) throw new Error(`Illegal character in ${url}`);
}

class FileSystemDownloadTask {
  controller = new AbortController();

  addListener() {
    return { remove() {} };
  }
  cancel() {
    this.controller.abort();
  }
  async start(url, file, { headers }) {
    checkAddress(url);
    const { signal } = this.controller;
    // A cancel before the response arrives rejects here, outside the `try` below.
    const response = await fetch(url, { headers, signal });
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    // A 206 carries only the rest of the file, so what is there stays. Any other success brings
    // the whole content, and the file starts empty even if a range was asked for.
    if (response.status !== 206) fs.writeFileSync(file.path, '');
    try {
      // Each piece is written as it arrives, so a broken download leaves its beginning on disk for
      // `resume`.
      for await (const piece of response.body) fs.appendFileSync(file.path, piece);
    } catch (error) {
      // Cancelled between two pieces, it never answers.
      if (signal.aborted) return new Promise(() => {});
      throw error;
    }
    return file.uri;
  }
  resume(url, file, offset, options) {
    // Bytes past the offset are cut off, so that the rest joins on exactly: offset 100 keeps bytes
    // 0 to 99 and asks for "bytes=100-".
    fs.truncateSync(file.path, Number(offset));
    const headers = { ...options.headers, Range: `bytes=${offset}-` };
    return this.start(url, file, { headers });
  }
}

/**
 * The controllers of `downloadFileAsync` by the caller's id, through which `cancelDownloadAsync`
 * finds them. An unknown id is ignored.
 */
const downloads = new Map();

module.exports = {
  __esModule: true,
  default: {
    FileSystemFile,
    FileSystemDirectory,
    FileSystemUploadTask,
    FileSystemDownloadTask,
    documentDirectory: folderUri('documents'),
    cacheDirectory: folderUri('cache'),
    // For a missing path, `isDirectory` is null rather than false.
    info: (uri) => {
      const stats = fs.statSync(fileURLToPath(uri), { throwIfNoEntry: false });
      return { exists: Boolean(stats), isDirectory: stats ? stats.isDirectory() : null };
    },
    addListener: () => ({ remove: () => {} }),
    cancelDownloadAsync: (id) => downloads.get(id)?.abort(),
    async downloadFileAsync(url, to, _options, id) {
      checkAddress(url);
      const controller = new AbortController();
      downloads.set(id, controller);
      const response = await fetch(url, { signal: controller.signal });
      // Thrown before anything is written, so an error status leaves the destination as it was.
      if (!response.ok) throw new Error(`response has status: ${response.status}`);
      // As on the phone, a download that breaks off leaves behind what had arrived.
      fs.writeFileSync(to.path, 'half');
      fs.writeFileSync(to.path, Buffer.from(await response.arrayBuffer()));
      return to.uri;
    },
  },
  /** The older interface, of which the app uses this call. */
  legacy: {
    // The hash is taken from the file's present content at each call; a missing file gets no `md5`
    // at all.
    async getInfoAsync(uri) {
      const path = fileURLToPath(uri);
      if (!fs.existsSync(path)) return { exists: false };
      return { exists: true, md5: createHash('md5').update(fs.readFileSync(path)).digest('hex') };
    },
  },
};
