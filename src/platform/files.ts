import { Directory, File, FileMode, Paths, UploadType } from 'expo-file-system';
import { getInfoAsync } from 'expo-file-system/legacy';

import { DownloadError } from './download-error';
import { createRequestSignal } from './request-signal';

export { newFileName, safeFileName } from './file-name';
export { DownloadError };

// Half a file can still look like a whole one, so each is written under this name first.
const UNFINISHED = '.part';

/** Both end with a slash. The system may clear the cache; the documents stay. */
export const documentFolder = Paths.document.uri;
export const cacheFolder = Paths.cache.uri;

/** True for files and folders. */
export function fileExists(uri: string): boolean {
  return Paths.info(uri).exists;
}

/** In bytes; 0 when there is no such file. */
export function fileSize(uri: string): number {
  return fileExists(uri) ? new File(uri).size : 0;
}

/** The names in a folder; none when it does not exist. */
export function listFolder(uri: string): string[] {
  if (!fileExists(uri)) return [];
  const names = new Directory(uri).list().map(({ name }) => name);
  return names.filter((name) => !name.endsWith(UNFINISHED));
}

/** Makes missing folders and replaces a file of the same name. */
export function writeFile(uri: string, content: string | Uint8Array): void {
  replaceFile(uri, (unfinished) => {
    unfinished.write(content);
    // A full disk takes the part that has room, and says nothing.
    if (typeof content !== 'string' && unfinished.size !== content.length) {
      throw new Error('There is no room for this file');
    }
  });
}

export function copyFile(from: string, to: string): void {
  replaceFile(to, (unfinished) => new File(from).copySync(unfinished, { overwrite: true }));
}

/** Takes in a file that another package has made for us: picked, encoded or captured. */
export async function takeInFile(from: string, to: string): Promise<void> {
  // What another app offers can only be copied.
  if (from.startsWith('content:')) return copyFile(from, to);
  makeRoomFor(to);
  new File(from).moveSync(new File(to), { overwrite: true });
}

/** Deletes a file, or a folder with everything in it, if it exists. */
export function deleteFile(uri: string): void {
  const { exists, isDirectory } = Paths.info(uri);
  if (exists) new (isDirectory ? Directory : File)(uri).delete();
}

export async function readFile(uri: string): Promise<Uint8Array> {
  return new File(uri).bytes();
}

/** A file whose parts can be read without waiting. A part beyond the end comes back shorter. */
export type OpenFile = {
  size: number;
  read: (offset: number, length: number) => Uint8Array;
  close: () => void;
};

/** Whoever opens it closes it. */
export async function openFile(uri: string): Promise<OpenFile> {
  const handle = new File(uri).open(FileMode.ReadOnly);
  return {
    size: handle.size ?? 0,
    read: (offset, length) => {
      handle.offset = offset;
      return handle.readBytes(length);
    },
    close: () => handle.close(),
  };
}

/** Writes a large file piece by piece. When a piece fails, nothing of the file is left. */
export async function writePieces(uri: string, pieces: AsyncIterable<Uint8Array>): Promise<void> {
  const unfinished = makeRoomFor(uri);
  try {
    const handle = unfinished.open(FileMode.Truncate);
    try {
      for await (const piece of pieces) handle.writeBytes(piece);
    } finally {
      handle.close();
    }
    unfinished.moveSync(new File(uri), { overwrite: true });
  } catch (error) {
    deleteFile(uri + UNFINISHED);
    throw error;
  }
}

/** The MD5 sum of a file in hexadecimal digits. */
export async function fileMd5(uri: string): Promise<string> {
  // The newer call would hold up the app while it reads a large file.
  const info = await getInfoAsync(uri, { md5: true });
  if (!info.exists || !info.md5) throw new Error(`No file to read at ${uri}`);
  return info.md5;
}

export type DownloadOptions = {
  signal?: AbortSignal;
  /** None when not given. */
  timeoutMs?: number;
  /** The total is -1 when the server does not tell it. */
  onProgress?: (progress: { bytesWritten: number; totalBytes: number }) => void;
};

/** The package refuses an address with a blank, or another sign that should have been encoded. */
export const encodeSigns = (url: string) =>
  url.replace(/%(?![\da-fA-F]{2})|[^\w!#$%&'()*+,./:;=?@~-]/gu, encodeURIComponent);

/** Downloads the whole file or fails, with a `DownloadError` when the server refused. */
export async function downloadFile(
  url: string,
  uri: string,
  { signal, timeoutMs, onProgress }: DownloadOptions = {},
): Promise<void> {
  const unfinished = makeRoomFor(uri);
  try {
    await File.downloadFileAsync(encodeSigns(url), unfinished, {
      idempotent: true,
      signal: createRequestSignal(signal, timeoutMs),
      onProgress,
    });
    unfinished.moveSync(new File(uri), { overwrite: true });
  } catch (error) {
    deleteFile(uri + UNFINISHED);
    const status = /status: (\d{3})/.exec(String(error))?.[1];
    throw status ? new DownloadError(Number(status)) : error;
  }
}

/**
 * The address under which a picture view can show the file. Android keeps pictures by their address, so
 * it holds the time of the last change; calls that read files refuse it.
 */
export function displayUri(uri: string): string {
  try {
    const changedAt = uri.startsWith('file:') && new File(uri).modificationTime;
    return changedAt ? `${uri}?${changedAt}` : uri;
  } catch {
    // The view says what is wrong with it.
    return uri;
  }
}

export type FormOptions = {
  /** The name of the file's part; the file comes last, with its own name and type. */
  fieldName: string;
  fields: Record<string, string>;
  headers: Record<string, string>;
  signal: AbortSignal;
};

/**
 * Sends a file in a form. It goes out straight from the disk: a form of `fetch` would hold it in
 * memory three times, and print files are large.
 */
export async function postFile(
  url: string,
  uri: string,
  { fieldName, fields, headers, signal }: FormOptions,
): Promise<Response> {
  const answer = await new File(uri).upload(url, {
    uploadType: UploadType.MULTIPART,
    fieldName,
    parameters: fields,
    headers,
    signal,
  });
  return new Response(answer.body, answer);
}

function replaceFile(uri: string, fill: (unfinished: File) => void): void {
  const unfinished = makeRoomFor(uri);
  try {
    fill(unfinished);
    unfinished.moveSync(new File(uri), { overwrite: true });
  } catch (error) {
    deleteFile(uri + UNFINISHED);
    throw error;
  }
}

function makeRoomFor(uri: string): File {
  const unfinished = new File(uri + UNFINISHED);
  unfinished.parentDirectory.create({ intermediates: true, idempotent: true });
  return unfinished;
}
