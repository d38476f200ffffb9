/*
 * Reads the phone's photos page by page into a small store, together with the albums and the state
 * of the permission. A load goes through access, albums and first page in that order, and loadMore
 * appends what follows. Both check after each wait whether a newer load has begun, and then leave
 * the store alone. The hook ties one such library to a component and follows the phone only while
 * it is in use.
 */
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, useStore } from 'zustand';

import {
  ensureMediaLibraryReadPermission,
  requestMoreMediaLibraryAccess,
} from '@/features/pictures/media-permissions';
import { getLogger } from '@/lib/logger';
import { trackNewest } from '@/lib/track-newest';
import {
  getPhotoAccess,
  getPhotoAlbums,
  getPhotos,
  onPhotosChange,
  type Photo,
  type PhotoAccess,
  type PhotoAlbum,
} from '@/platform/photo-library';

const PAGE = 60;

/**
 * The field status tells of access and the first page, moreStatus of the pages after it. A later
 * page can thus fail while the photos stay "ready".
 */
type State = {
  /** The newest first. */
  photos: Photo[];
  albums: PhotoAlbum[];
  /** Null shows all photos. */
  selectedAlbumId: string | null;
  accessPrivileges: NonNullable<PhotoAccess['accessPrivileges']>;
  status: 'idle' | 'loading' | 'denied' | 'ready' | 'error';
  hasMore: boolean;
  moreStatus: 'idle' | 'loading' | 'error';
};

/**
 * Without asks, the present access is only looked up and no question appears.
 */
type LoadOptions = { asks?: boolean; clearPhotos?: boolean; refreshAlbums?: boolean };

const logger = getLogger('UI');

/** The phone's photos, kept up to date while the picker is open. */
export function createPhotoLibrary() {
  const store = createStore<State>()(() => ({
    photos: [],
    albums: [],
    selectedAlbumId: null,
    accessPrivileges: 'none',
    status: 'idle',
    hasMore: false,
    moreStatus: 'idle',
  }));
  const { setState: set, getState: get } = store;

  /** Answers to an older load are dropped once a newer one has begun. */
  const begin = trackNewest();
  // Belongs to the latest load and is shared with loadMore and requestMoreAccess, which do not
  // begin a new one: a load outdates them, but they never outdate a load.
  let isNewest = begin();
  // Null before the first page, during a load and after the last page; loadMore does nothing then.
  let cursor: string | null = null;
  /** The system's question for access, while it is on the screen: it is never asked twice at once. */
  let asking: Promise<PhotoAccess> | null = null;

  function ask(request: () => Promise<PhotoAccess>): Promise<PhotoAccess> {
    const asked = request().finally(() => {
      // A newer question may have taken the place by now, and must not be cleared by the older
      // one.
      if (asking === asked) asking = null;
    });
    asking = asked;
    return asked;
  }

  async function load({ asks, clearPhotos, refreshAlbums = true }: LoadOptions = {}) {
    const isCurrent = (isNewest = begin());
    cursor = null;
    // Photos stay visible during a refresh, and after a failed one. Only a change of album clears
    // them first.
    set({
      ...(clearPhotos && { photos: [] }),
      hasMore: false,
      moreStatus: 'idle',
      status: 'loading',
    });
    try {
      // A load that may ask joins a question already on the screen instead of opening a second.
      const access = await (asks
        ? (asking ?? ask(ensureMediaLibraryReadPermission))
        : getPhotoAccess('read'));
      if (!isCurrent()) return;
      set({ accessPrivileges: access.accessPrivileges ?? (access.granted ? 'all' : 'none') });
      if (!access.granted) {
        set({ photos: [], albums: [], selectedAlbumId: null, status: 'denied' });
        return;
      }
      if (refreshAlbums) {
        // Albums are optional: if they cannot be read, the list is empty, the selection falls back
        // to all photos and the load goes on.
        const albums = await getPhotoAlbums().catch((error) => {
          logger.warn('读取系统相册分类失败', error);
          return [];
        });
        if (!isCurrent()) return;
        const isThere = albums.some(({ id }) => id === get().selectedAlbumId);
        set({ albums, ...(!isThere && { selectedAlbumId: null }) });
      }
      const page = await readPage();
      if (!isCurrent()) return;
      keepPlace(page);
      set({ photos: page.photos, status: 'ready' });
    } catch (error) {
      if (!isCurrent()) return;
      logger.warn('读取系统照片失败', error);
      set({ status: 'error' });
    }
  }

  // Takes the album from the store at the time of the call, so a selection must be set or dropped
  // before.
  const readPage = (after?: string) =>
    getPhotos({ count: PAGE, album: get().selectedAlbumId ?? undefined, after });

  function keepPlace({ endCursor, hasNextPage }: Awaited<ReturnType<typeof getPhotos>>) {
    cursor = hasNextPage ? endCursor : null;
    set({ hasMore: hasNextPage });
  }

  async function loadMore(): Promise<void> {
    // The status is set before the first wait, so a second call in the same moment stops here.
    // After an error the cursor is still there, and the same page is asked for again.
    if (cursor === null || get().moreStatus === 'loading') return;
    const isCurrent = isNewest;
    set({ moreStatus: 'loading' });
    try {
      const page = await readPage(cursor);
      if (!isCurrent()) return;
      // A photo that was taken meanwhile moves the others into the next page once more.
      const photos = new Map([...get().photos, ...page.photos].map((each) => [each.id, each]));
      // Moves the cursor only once the page has arrived.
      keepPlace(page);
      set({ photos: [...photos.values()], moreStatus: 'idle' });
    } catch (error) {
      if (!isCurrent()) return;
      logger.warn('读取更多系统照片失败', error);
      set({ moreStatus: 'error' });
    }
  }

  return {
    store,
    /** Asks for access if it is missing. */
    reload: () => load({ asks: true }),
    loadMore,
    selectAlbum(id: string | null): void {
      if (id === get().selectedAlbumId) return;
      set({ selectedAlbumId: id });
      void load({ clearPhotos: true, refreshAlbums: false });
    },
    /** Rejects when the question could not be asked. */
    async requestMoreAccess(): Promise<void> {
      if (asking) return;
      const isCurrent = isNewest;
      await ask(requestMoreMediaLibraryAccess);
      if (isCurrent()) await load();
    },
    /** Follows the phone's photos until the returned call. */
    open(): () => void {
      let appState = AppState.currentState;
      const refresh = () => {
        // A system dialog can make the app inactive and then active again, which would look like a
        // return and start a load under the open question.
        if (!asking) void load();
      };
      const subscription = AppState.addEventListener('change', (next) => {
        const returned = next === 'active' && appState !== 'active';
        appState = next;
        if (returned) refresh();
      });
      // Changes in the background are left out, because the return to the app loads anyway.
      const endChanges = onPhotosChange(() => {
        if (appState === 'active') refresh();
      });
      void load({ asks: true });
      return () => {
        // Taking a new turn outdates whatever is still running, so nothing is written after
        // closing.
        isNewest = begin();
        cursor = null;
        subscription.remove();
        endChanges();
      };
    },
  };
}

export type DevicePhotoLibrary = ReturnType<typeof useDevicePhotoLibrary>;

/** Reads nothing, and asks for nothing, until it is in use. */
export function useDevicePhotoLibrary(isInUse: boolean) {
  // The function is passed, not called, so that React makes one library per component. Its photos
  // outlast a pause in use.
  const [library] = useState(createPhotoLibrary);
  useEffect(() => (isInUse ? library.open() : undefined), [library, isInUse]);
  const state = useStore(library.store);
  const { reload, loadMore, selectAlbum, requestMoreAccess } = library;
  return { ...state, reload, loadMore, selectAlbum, requestMoreAccess };
}
