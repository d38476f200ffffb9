import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';

import { DownloadError } from './download-error';
import { createRequestSignal } from './request-signal';
import { SESSION_CREDENTIALS } from './session-transport';

export { newFileName, safeFileName } from './file-name';
export { DownloadError };

type Native = typeof import('./files');

/**
 * Files as blobs under the addresses that they would have on a phone. All of them are in memory,
 * because callers ask for them without waiting; the browser's database keeps them over a reload.
 */
const files = new Map<string, Blob>();
const displayUris = new Map<string, string>();
/** Files that are fetched from an address when somebody reads them. */
const links = new Map<string, string>();

export const documentFolder = 'file:///documents/';
export const cacheFolder = 'file:///cache/';

const STORE = 'files';
const TYPES: Record<string, string> = {
  gif: 'image/gif',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
};

const typeOf = (uri: string) => TYPES[uri.split('.').pop()?.toLowerCase() ?? ''];

let database: IDBDatabase | undefined;

/** Once, before the first render. */
export async function openFiles(): Promise<void> {
  database = await new Promise((resolve) => {
    const request = indexedDB.open('parvelo', 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => resolve(request.result);
    // A private window may have no database; its files last as long as the page.
    request.onerror = () => resolve(undefined);
  });
  if (!database) return;
  const cursor = database.transaction(STORE).objectStore(STORE).openCursor();
  await new Promise<void>((resolve) => {
    cursor.onerror = () => resolve();
    cursor.onsuccess = () => {
      if (!cursor.result) return resolve();
      const [uri, content] = [String(cursor.result.key), cursor.result.value as Blob | string];
      if (typeof content === 'string') links.set(uri, content);
      else files.set(uri, content);
      cursor.result.continue();
    };
  });
}

/** Only for twins: photos of the phone's library need no place in memory. */
export const linkFile = (uri: string, address: string) => void links.set(uri, address);

/** Committed at once: what is written while the page is being left would be dropped otherwise. */
function keep(uri: string, content: Blob | string | null): void {
  const transaction = database?.transaction(STORE, 'readwrite');
  if (content === null) transaction?.objectStore(STORE).delete(uri);
  else transaction?.objectStore(STORE).put(content, uri);
  transaction?.commit();
}

function change(uri: string, blob: Blob | null): void {
  const shown = displayUris.get(uri);
  if (shown) URL.revokeObjectURL(shown);
  displayUris.delete(uri);
  links.delete(uri);
  if (blob) files.set(uri, blob);
  else files.delete(uri);
  keep(uri, blob);
}

const within = (folder: string) => {
  const start = folder.endsWith('/') ? folder : `${folder}/`;
  return [...files.keys()].filter((uri) => uri.startsWith(start));
};

export const fileExists: Native['fileExists'] = (uri) =>
  files.has(uri) || links.has(uri) || within(uri).length > 0;

export const fileSize: Native['fileSize'] = (uri) => files.get(uri)?.size ?? 0;

export const listFolder: Native['listFolder'] = (uri) => {
  const start = uri.endsWith('/') ? uri.length : uri.length + 1;
  return [...new Set(within(uri).map((file) => file.slice(start).split('/')[0] ?? ''))];
};

export const writeFile: Native['writeFile'] = (uri, content) => {
  change(uri, new Blob([content as BlobPart], { type: typeOf(uri) }));
};

export const copyFile: Native['copyFile'] = (from, to) => {
  const blob = files.get(from);
  if (blob) return change(to, blob);
  const address = links.get(from);
  if (!address) throw new Error(`No file to read at ${from}`);
  // Callers do not wait, so the copy is a link itself until it has been read, also after a reload.
  links.set(to, address);
  keep(to, address);
  blobAt(from).then(
    (read) => links.has(to) && change(to, read),
    () => {},
  );
};

export const takeInFile: Native['takeInFile'] = async (from, to) => {
  change(to, await blobAt(from));
  if (from.startsWith('blob:')) URL.revokeObjectURL(from);
  else deleteFile(from);
};

export const deleteFile: Native['deleteFile'] = (uri) => {
  const folder = uri.endsWith('/') ? uri : `${uri}/`;
  const linked = [...links.keys()].filter((file) => file === uri || file.startsWith(folder));
  for (const file of [uri, ...within(uri), ...linked]) {
    if (files.has(file) || links.has(file)) change(file, null);
  }
};

export const readFile: Native['readFile'] = async (uri) =>
  new Uint8Array(await (await blobAt(uri)).arrayBuffer());

export const openFile: Native['openFile'] = async (uri) => {
  const bytes = await readFile(uri);
  return {
    size: bytes.length,
    read: (offset, length) => bytes.slice(offset, offset + length),
    close: () => {},
  };
};

export const writePieces: Native['writePieces'] = async (uri, pieces) => {
  const written: BlobPart[] = [];
  for await (const piece of pieces) written.push(piece as BlobPart);
  change(uri, new Blob(written, { type: typeOf(uri) }));
};

export const fileMd5: Native['fileMd5'] = async (uri) => bytesToHex(md5(await readFile(uri)));

export const downloadFile: Native['downloadFile'] = async (url, uri, options = {}) => {
  const { signal, timeoutMs, onProgress } = options;
  const response = await fetch(url, { signal: createRequestSignal(signal, timeoutMs) });
  if (!response.ok) throw new DownloadError(response.status);
  const totalBytes = Number(response.headers.get('Content-Length') ?? -1);
  let bytesWritten = 0;
  const counter = new TransformStream<Uint8Array, Uint8Array>({
    transform: (chunk, controller) => {
      bytesWritten += chunk.length;
      onProgress?.({ bytesWritten, totalBytes });
      controller.enqueue(chunk);
    },
  });
  const counted = new Response(response.body?.pipeThrough(counter), response);
  change(uri, await counted.blob());
};

export const displayUri: Native['displayUri'] = (uri) => {
  const blob = files.get(uri);
  if (!blob) return links.get(uri) ?? uri;
  const shown = displayUris.get(uri) ?? URL.createObjectURL(blob);
  displayUris.set(uri, shown);
  return shown;
};

export const postFile: Native['postFile'] = async (url, uri, options) => {
  const { fieldName, fields, headers, signal } = options;
  const blob = await blobAt(uri);
  // The browser's own pickers give addresses without a name.
  const name = files.has(uri) ? uri.split('/').pop() : `file.${blob.type.split('/')[1]}`;
  const body = new FormData();
  for (const [field, text] of Object.entries(fields)) body.append(field, text);
  body.append(fieldName, blob, name);
  return fetch(url, { method: 'POST', headers, signal, body, credentials: SESSION_CREDENTIALS });
};

/** Pickers give "blob:" and "data:" addresses, which the browser reads itself. */
async function blobAt(uri: string): Promise<Blob> {
  return files.get(uri) ?? (await fetch(links.get(uri) ?? uri)).blob();
}
