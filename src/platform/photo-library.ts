import {
  addListener,
  type Album,
  type Asset,
  getAlbumsAsync,
  getAssetsAsync,
  getPermissionsAsync,
  presentPermissionsPickerAsync,
  requestPermissionsAsync,
  saveToLibraryAsync,
} from 'expo-media-library/legacy';

import type { PermissionAnswer } from './camera-permission';

/** Reading shows the user's photos; writing only adds to them. */
export type PhotoPermission = 'read' | 'write';
export type PhotoAccess = PermissionAnswer & {
  /** Limited to photos that the user has chosen. */
  accessPrivileges?: 'all' | 'limited' | 'none';
};

export const getPhotoAccess = (kind: PhotoPermission): Promise<PhotoAccess> =>
  getPermissionsAsync(kind === 'write', ['photo']);
export const requestPhotoAccess = (kind: PhotoPermission): Promise<PhotoAccess> =>
  requestPermissionsAsync(kind === 'write', ['photo']);
/** With limited access, lets the user choose which photos the app may see. */
export const chooseVisiblePhotos = (): Promise<void> => presentPermissionsPickerAsync(['photo']);

/** `uri` names a file, which belongs to the user: it is read or copied, never moved or deleted. */
export type Photo = Asset;
export type PhotoAlbum = Album;
export type PhotoPage = { photos: Photo[]; endCursor: string; hasNextPage: boolean };

/**
 * The newest photos first, of one album or of all. Screenshots and saved pictures often have no time
 * of creation and would come after all others, so the time of the last change stands for it.
 */
export async function getPhotos(page: {
  count: number;
  album?: string;
  after?: string;
}): Promise<PhotoPage> {
  const { assets, ...rest } = await getAssetsAsync({
    first: page.count,
    album: page.album,
    after: page.after,
    mediaType: 'photo',
    sortBy: [['modificationTime', false]],
  });
  const photos = assets.map((asset) => ({
    ...asset,
    uri: encodePath(asset.uri),
    creationTime: asset.modificationTime,
  }));
  return { ...rest, photos };
}

export const getPhotoAlbums = (): Promise<PhotoAlbum[]> =>
  getAlbumsAsync({ includeSmartAlbums: true });

/** Photos were added or removed, by this app or another one. */
export function onPhotosChange(listener: () => void): () => void {
  const subscription = addListener(listener);
  return () => subscription.remove();
}

/** The file's name needs its extension. */
export const savePhoto = (uri: string): Promise<void> => saveToLibraryAsync(uri);

/** The package gives plain paths, and "#" or "%" in one would lead to another file. */
function encodePath(uri: string): string {
  const path = uri.replace(/^file:\/\//, '');
  return `file://${path.split('/').map(encodeURIComponent).join('/')}`;
}
