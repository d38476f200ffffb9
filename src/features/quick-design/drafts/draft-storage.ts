import type { z } from 'zod';

import { isKeptFor } from '@/data/kept-for';
import { listOf } from '@/data/schema-parts';
import { getWorkOwnerId } from '@/data/unfinished-work';
import { storage } from '@/lib/storage';
import { copyFile, deleteFile, documentFolder, fileExists, safeFileName } from '@/platform/files';

import {
  type DraftData,
  draftDataSchema,
  type DraftIndexEntry,
  draftIndexEntrySchema,
} from './draft-schema';

export const MAX_DRAFTS = 10;

const INDEX = 'drafts:index';
const dataKey = (id: string) => `drafts:data:${id}`;
const folderOf = (id: string) => `${documentFolder}drafts/${safeFileName(id)}/`;
const THUMBNAIL = 'thumbnail.png';

function read<Schema extends z.ZodType>(key: string, schema: Schema): z.output<Schema> | null {
  try {
    return schema.parse(JSON.parse(storage.getString(key) ?? 'null'));
  } catch {
    return null;
  }
}

const writeIndex = (entries: DraftIndexEntry[]) => storage.set(INDEX, JSON.stringify(entries));

function readIndex(): DraftIndexEntry[] {
  const entries = read(INDEX, listOf(draftIndexEntrySchema)) ?? [];
  return entries.map((entry) => ({
    ...entry,
    thumbnailUri: resolveDraftFileUri(entry.id, entry.thumbnailUri),
  }));
}

const isVisible = (entry: DraftIndexEntry) => isKeptFor(getWorkOwnerId(), entry);

/** Those that the user may see. The last saved comes first. */
export const getDraftList = () => readIndex().filter(isVisible);

type DraftMeta = Pick<DraftIndexEntry, 'name' | 'category' | 'thumbnailUri' | 'isAutomatic'>;

/**
 * Stores a design with copies of its pictures, and gives the draft's id. What the record names is
 * written first and what it replaces deleted last, so an end in between leaves no broken draft.
 */
export function saveDraft(
  data: DraftData,
  meta: DraftMeta,
  existingId?: string | null,
  /** Beyond it, the oldest are deleted, and those that the user has saved come last. */
  most = MAX_DRAFTS,
): string {
  const now = Date.now();
  const id = existingId ?? `draft_${now}`;
  const entries = readIndex();
  const before = entries.find((entry) => entry.id === id);
  const others = entries.filter((entry) => entry.id !== id);
  const dropped = others
    .filter(isVisible)
    .sort((one, other) => Number(one.isAutomatic) - Number(other.isAutomatic))
    .slice(most - 1);
  try {
    const kept = mapPictures(data, (uri, name) => keepPicture(id, uri, name));
    const entry = {
      ...{ ...meta, id, updatedAt: now },
      thumbnailUri: keepPicture(id, meta.thumbnailUri, THUMBNAIL),
      createdAt: before?.createdAt ?? now,
      ownerId: getWorkOwnerId() ?? undefined,
      isAutomatic: meta.isAutomatic && before?.isAutomatic !== false,
    };
    storage.set(dataKey(id), JSON.stringify(kept));
    writeIndex([entry, ...others.filter((other) => !dropped.includes(other))]);
  } catch (error) {
    // What was stored so far would stay for good, on a phone that is full.
    if (!before) deleteContent(id);
    throw error;
  }
  dropped.forEach((draft) => deleteContent(draft.id));
  return id;
}

export function loadDraft(id: string): DraftData | null {
  const data = read(dataKey(id), draftDataSchema);
  return data && mapPictures(data, (uri) => resolveDraftFileUri(id, uri));
}

export function renameDraft(id: string, name: string): void {
  const entries = readIndex();
  if (!entries.some((entry) => entry.id === id)) return;
  const updatedAt = Date.now();
  const renamed = { name, updatedAt, isAutomatic: false };
  writeIndex(entries.map((entry) => (entry.id === id ? { ...entry, ...renamed } : entry)));
}

export function deleteDraft(id: string): void {
  // On a full phone, this makes the room that the list needs.
  deleteContent(id);
  writeIndex(readIndex().filter((entry) => entry.id !== id));
}

function deleteContent(id: string): void {
  try {
    deleteFile(folderOf(id));
  } catch {
    // Nothing reads the pictures any more.
  }
  storage.remove(dataKey(id));
}

/** All addresses of pictures in a record, each with the name that its copy gets. */
function mapPictures(data: DraftData, change: (uri: string, name: string) => string): DraftData {
  const picture = (uri: string | null, name: string) => uri && change(uri, name);
  const instances = (side: 'front' | 'back') =>
    (data.instancesBySide?.[side] ?? []).map((instance, index) => {
      const { imageUri, productArtwork: artwork } = instance;
      const name = `inst_${side}_${index}_${instance.id}`;
      return {
        ...instance,
        imageUri: change(imageUri, `${name}.png`),
        productArtwork: artwork && {
          ...artwork,
          sourceUri: change(artwork.sourceUri, `${name}_source.png`),
          variants: artwork.variants.map((variant, number) => ({
            ...variant,
            uri: change(variant.uri, `${name}_${number}_${variant.kind}.png`),
            inputUri: variant.inputUri && change(variant.inputUri, `${name}_${number}_input.png`),
          })),
        },
      };
    });
  return {
    ...data,
    processedImageUri: picture(data.processedImageUri, 'pattern.png'),
    originalImageUri: picture(data.originalImageUri, 'original.png'),
    bgRemovalResults: data.bgRemovalResults.map((result, index) => ({
      ...result,
      imageUri: change(result.imageUri, `bg_${index}_${result.id}.png`),
    })),
    instancesBySide: data.instancesBySide && {
      front: instances('front'),
      back: instances('back'),
    },
  };
}

/** Copies made since the app started, by their draft and the picture that they were made of. */
const copies = new Map<string, string>();

/** The draft's own copy of a picture. One on the web, or one that is gone, stays as it is. */
function keepPicture(id: string, uri: string, name: string): string {
  const source = resolveDraftFileUri(id, uri);
  const folder = folderOf(id);
  if (!source.startsWith('file://') || source.startsWith(folder)) return source;
  const key = `${folder} ${source}`;
  const known = copies.get(key);
  if (known && fileExists(known)) return known;
  if (!isThere(source)) return source;
  const isThumbnail = name === THUMBNAIL;
  const copy = folder + (isThumbnail ? name : freeName(folder, safeFileName(name)));
  try {
    copyFile(source, copy);
  } catch (error) {
    if (isThumbnail) return source;
    throw error;
  }
  if (!isThumbnail) copies.set(key, copy);
  return copy;
}

/** Another picture of the draft may have the name from an earlier save, and is still needed. */
function freeName(folder: string, name: string): string {
  for (let number = 2, free = name; ; number += 1) {
    if (!fileExists(folder + free)) return free;
    free = name.replace(/(\.\w+)$/, `_${number}$1`);
  }
}

/** Updates of the system can move the folder of the app; its pictures are found by their names. */
function resolveDraftFileUri(id: string, uri: string): string {
  if (!uri.startsWith('file://') || isThere(uri)) return uri;
  const [, rest] = uri
    .replaceAll('\\', '/')
    .split(`/drafts/${safeFileName(id)}/`)
    .slice(-2);
  const name = rest?.split(/[?#]/)[0];
  if (!name || name.includes('/')) return uri;
  const moved = folderOf(id) + name;
  return isThere(moved) ? moved : uri;
}

function isThere(uri: string): boolean {
  try {
    return fileExists(uri);
  } catch {
    return false;
  }
}
