import { createStore } from 'zustand/vanilla';

import {
  compressPickedAsset,
  type PickedImage,
  pickImageAsset,
} from '@/features/creation/pick-image';
import { pickPictures } from '@/lib/pick-pictures';
import { takeInFile } from '@/platform/files';
import { randomUuid } from '@/platform/random-uuid';

import { afterSalesApi } from '../api';
import { AfterSalesError, cooldownEndOf, needsIdentityRecovery } from '../errors';
import { evidenceDirectory, removeEvidenceFile } from '../evidence-files';
import { assertAfterSalesUser } from '../identity';
import type { UploadedImage } from '../schema';

export type EvidenceSource = 'camera' | 'album';

export type EvidenceItem = {
  id: string;
  /** A file of ours, which lives as long as the item. */
  uri: string;
  status: 'queued' | 'uploading' | 'success' | 'failed';
  uploaded?: { assetId: string; keptUntil: number };
  error?: unknown;
};

type State = {
  items: EvidenceItem[];
  /** Photos are being taken, chosen or made smaller. */
  picking: boolean;
  pickerError: unknown;
  cooldownEnd: number;
  /** The time that `cooldown` and `expired` go by. */
  now: number;
};

/** The server keeps an uploaded photo for an application only for a while. */
export const hasExpired = ({ uploaded }: EvidenceItem, now: number): boolean =>
  uploaded !== undefined && uploaded.keptUntil <= now;

function readUpload({ assetId, expiresAt }: UploadedImage): EvidenceItem['uploaded'] {
  const end = Date.parse(expiresAt);
  // Over on arrival, it says that the phone's clock is wrong. Only the server can tell then.
  return { assetId, keptUntil: end > Date.now() ? end : Infinity };
}

export const secondsUntil = (end: number, now: number): number =>
  Math.max(0, Math.ceil((end - now) / 1000));

/** The photos of one application form, which go to the server one by one while the user writes. */
export function createEvidenceQueue(userId: string, orderId: string) {
  const store = createStore<State>(() => ({
    items: [],
    picking: false,
    pickerError: null,
    cooldownEnd: 0,
    now: Date.now(),
  }));
  const { getState } = store;
  const change = (changes: Partial<State>) => store.setState({ ...changes, now: Date.now() });
  const changeItem = (id: string, changes: Partial<EvidenceItem>) =>
    change({
      items: getState().items.map((item) => (item.id === id ? { ...item, ...changes } : item)),
    });

  const folder = evidenceDirectory(userId);
  let isOpen = false;
  let current: { id: string; controller: AbortController } | null = null;

  function pump(): void {
    const { items, cooldownEnd } = getState();
    if (!isOpen || current || Date.now() < cooldownEnd) return;
    if (items.some(({ error }) => needsIdentityRecovery(error))) return;
    const next = items.find(({ status }) => status === 'queued');
    if (next) void upload(next);
  }

  async function upload({ id, uri }: EvidenceItem): Promise<void> {
    const own = { id, controller: new AbortController() };
    current = own;
    changeItem(id, { status: 'uploading' });
    const { signal } = own.controller;
    try {
      const uploaded = readUpload(await afterSalesApi.upload(userId, orderId, uri, signal));
      if (!signal.aborted) changeItem(id, { status: 'success', uploaded, error: undefined });
    } catch (error) {
      if (!signal.aborted) {
        change({ cooldownEnd: cooldownEndOf(error) ?? getState().cooldownEnd });
        changeItem(id, { status: 'failed', error });
      }
    }
    // The photo may have been taken out meanwhile, and the next one may be on its way.
    if (current === own) current = null;
    pump();
  }

  /** All lies in the user's own folder, which the next start empties if the app is killed. */
  async function pick(source: EvidenceSource, limit: number): Promise<PickedImage[]> {
    const photo = source === 'camera' ? await pickImageAsset('camera') : null;
    const pictures = source === 'album' ? await pickPictures({ limit }) : photo && [photo];
    return Promise.all(
      (pictures ?? []).map(async (picture) => {
        const uri = folder + picture.uri.split('/').pop();
        await takeInFile(picture.uri, uri);
        return { ...picture, uri };
      }),
    );
  }

  async function take(picture: PickedImage): Promise<void> {
    const uri = await compressPickedAsset(picture, folder).catch(() => {
      throw new AfterSalesError('INVALID_IMAGE');
    });
    try {
      assertAfterSalesUser(userId);
    } catch (error) {
      removeEvidenceFile(uri);
      throw error;
    }
    if (!isOpen) return removeEvidenceFile(uri);
    change({ items: [...getState().items, { id: randomUuid(), uri, status: 'queued' }] });
    pump();
  }

  return {
    store,

    /** Gives back what ends the queue and deletes its copies. */
    open(): () => void {
      isOpen = true;
      pump();
      return () => {
        isOpen = false;
        current?.controller.abort();
        current = null;
        for (const { uri } of getState().items) removeEvidenceFile(uri);
        change({ items: [] });
      };
    },

    /**
     * To be called each second. It renders the form again only when something on it has changed.
     */
    tick(): void {
      const { items, cooldownEnd, now: before } = getState();
      const now = Date.now();
      const isNews =
        secondsUntil(cooldownEnd, now) !== secondsUntil(cooldownEnd, before) ||
        items.some((item) => hasExpired(item, now) !== hasExpired(item, before));
      if (isNews) change({});
      pump();
    },

    async add(source: EvidenceSource, maxImages: number): Promise<void> {
      const room = maxImages - getState().items.length;
      if (getState().picking || room <= 0) return;
      change({ picking: true, pickerError: null });
      let pictures: PickedImage[] = [];
      try {
        pictures = await pick(source, room);
        for (const picture of pictures) {
          if (!isOpen) break;
          await take(picture);
        }
      } catch (pickerError) {
        change({ pickerError });
      } finally {
        pictures.forEach(({ uri }) => removeEvidenceFile(uri));
        change({ picking: false });
      }
    },

    remove(id: string): void {
      if (current?.id === id) {
        current.controller.abort();
        current = null;
      }
      const { items } = getState();
      const removed = items.find((item) => item.id === id);
      if (removed) removeEvidenceFile(removed.uri);
      change({ items: items.filter((item) => item !== removed) });
      pump();
    },

    retry(id: string): void {
      if (Date.now() < getState().cooldownEnd) return;
      changeItem(id, { status: 'queued', uploaded: undefined, error: undefined });
      pump();
    },
  };
}
