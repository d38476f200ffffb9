/*
 * Answers the photo library's calls from a made-up set of photos, whose state lives in device
 * settings. Each reading call builds the whole list anew, sorts it by time, cuts it to what the
 * permission shows, and only then filters by album or cuts out a page. Calls that change something
 * write a setting, and listeners hear of a change through the events of three such settings.
 */
import { deviceSetting, onDeviceEvent, parveloDevice, recordDeviceCall } from './browser-console';
import { copyFile, linkFile, listFolder } from './files.web';
import { visitOutsideApp } from './outside-app';
import type { Photo } from './photo-library';

type Native = typeof import('./photo-library');
type Setting = 'ask' | 'limited' | 'all' | 'refused';

/**
 * A phone's photos, drawn by the stand-in backend. Settings play the rest: "photos.read" and
 * "photos.write" are the permissions, "photos.taken" counts photos taken meanwhile, "photos.delay"
 * makes each page wait, and "photos.failing" lets it fail.
 */
const ALBUMS = { Camera: 84, Screenshots: 31, Pictures: 14, Recordings: 0 };
const STYLES = ['koi', 'fruit', 'sunset', 'papercut', 'mushrooms', 'planets', 'arcana', 'bauhaus'];
const FOLDER = 'file:///photos/';
const HOUR_MS = 3_600_000;
/**
 * Taken once, when the module loads, so that the times of the photos and their order stay the same
 * from call to call.
 */
const start = Date.now();

const accessTo = (kind: 'read' | 'write') => {
  // As on current phones, adding pictures needs no permission.
  const setting = deviceSetting<Setting>(`photos.${kind}`, kind === 'read' ? 'ask' : 'all');
  // "ask" and "refused" both grant nothing; they differ only in whether the user may be asked
  // again.
  const granted = setting === 'limited' || setting === 'all';
  const accessPrivileges = granted ? setting : ('none' as const);
  return { granted, canAskAgain: setting !== 'refused', accessPrivileges };
};

export const getPhotoAccess: Native['getPhotoAccess'] = async (kind) => accessTo(kind);

export const requestPhotoAccess: Native['requestPhotoAccess'] = async (kind) => {
  // After "refused", no question appears and the answer is the present state. Access that is
  // already granted can be asked for again, so "limited" can become "all".
  if (accessTo(kind).canAskAgain) {
    const choice = await visitOutsideApp<Setting>({
      app: 'Android',
      text: `Allow Parvelo to ${kind === 'read' ? 'see your photos' : 'save pictures'}?`,
      answers: {
        'Allow all': 'all',
        ...(kind === 'read' && { 'Select photos': 'limited' }),
        "Don't allow": 'ask',
      },
    });
    // "Don't allow" stores "ask", not "refused", so the next request shows the question again.
    parveloDevice.set(`photos.${kind}`, choice);
  }
  return accessTo(kind);
};

export const chooseVisiblePhotos: Native['chooseVisiblePhotos'] = async () => {
  const visible = deviceSetting('photos.visible', 3);
  // The setting counts the newest photos that may be seen. From 3, the first answer stores 4 and
  // "Done" stores 3 again.
  const answers = { 'Select one more photo': visible + 1, Done: visible };
  const choice = await visitOutsideApp({ app: 'Android', text: 'Select photos', answers });
  parveloDevice.set('photos.visible', choice);
};

function allPhotos(): Photo[] {
  const taken = deviceSetting('photos.taken', 0);
  const seeds = Object.entries(ALBUMS).flatMap(([album, count]) =>
    Array.from({ length: album === 'Camera' ? count + taken : count }, (_, index) => {
      // Indexes 3, 8, 13 and so on are wide, the others upright.
      const isWide = index % 5 === 3;
      const [width, height] = isWide ? [1200, 900] : [900, 1200];
      // Names on a phone can hold anything.
      const filename = index === 2 ? `100% ${album} #1 [a].jpg` : `IMG_${1000 + index}.jpg`;
      // The name is encoded because a bare "%" or "#" would change the meaning of the address.
      const uri = `${FOLDER}${album}/${encodeURIComponent(filename)}`;
      // Steps of 3 through 8 styles meet each style once in eight photos. "Camera" has 6 letters,
      // so its index 0 takes style 6 and index 1 takes 9 % 8 = 1.
      const style = STYLES[(index * 3 + album.length) % STYLES.length];
      const picture = `/pictures/art/${style}/${album}${index}/${width}x${height}.jpg`;
      linkFile(uri, location.origin + picture);
      // A higher index is newer. Of the 84 in Camera, index 83 lies 5 hours before the start; the
      // first photo taken meanwhile, index 84, lies at the start, and the next one 5 hours after
      // it.
      const hours = (count - index) * (album === 'Camera' ? 5 : 17);
      return photo({ album, uri, filename, width, height, creationTime: start - hours * HOUR_MS });
    }),
  );
  // Saved pictures get times after the start, one hour apart in the order of the folder, so they
  // come before the photos that were there from the beginning. Their size is not measured and
  // stays 0.
  const saved = listFolder(`${FOLDER}Pictures/`).map((filename, index) => {
    const uri = `${FOLDER}Pictures/${filename}`;
    const creationTime = start + (index + 1) * HOUR_MS;
    return photo({ album: 'Pictures', uri, filename, width: 0, height: 0, creationTime });
  });
  return [...seeds, ...saved].sort((a, b) => b.creationTime - a.creationTime);
}

type Known = Pick<Photo, 'uri' | 'filename' | 'width' | 'height' | 'creationTime'>;

/**
 * The id joins album and file name, since the same file name occurs in several albums. Paging
 * looks photos up by this id.
 */
const photo = ({ album, ...known }: Known & { album: string }): Photo => ({
  ...known,
  id: `${album}/${known.filename}`,
  albumId: album,
  mediaType: 'photo',
  modificationTime: known.creationTime,
  duration: 0,
});

function visiblePhotos(): Photo[] {
  const isLimited = accessTo('read').accessPrivileges === 'limited';
  return isLimited ? allPhotos().slice(0, deviceSetting('photos.visible', 3)) : allPhotos();
}

export const getPhotos: Native['getPhotos'] = async ({ count, album, after }) => {
  await new Promise((resolve) => setTimeout(resolve, deviceSetting('photos.delay', 0)));
  if (deviceSetting('photos.failing', false)) throw new Error('The photos cannot be read');
  // The limit has been applied to all albums together, so with limited access an album can come
  // out empty.
  const photos = visiblePhotos().filter(({ albumId }) => !album || albumId === album);
  // `after` is the id of the last photo handed out, and the page begins behind it. An id that is
  // no longer there gives -1 + 1 = 0, the first page again.
  const from = after ? photos.findIndex(({ id }) => id === after) + 1 : 0;
  const page = photos.slice(from, from + count);
  const hasNextPage = from + count < photos.length;
  return { photos: page, endCursor: page.at(-1)?.id ?? '', hasNextPage };
};

export const getPhotoAlbums: Native['getPhotoAlbums'] = async () => {
  const photos = visiblePhotos();
  // Goes through the album names rather than the photos, so an album without photos is listed too,
  // with a count of 0.
  return Object.keys(ALBUMS).map((title) => {
    const assetCount = photos.filter(({ albumId }) => albumId === title).length;
    return { id: title, title, assetCount, startTime: 0, endTime: 0 };
  });
};

export const onPhotosChange: Native['onPhotosChange'] = (listener) => {
  const ends = ['taken', 'visible', 'saved'].map((what) =>
    onDeviceEvent(`setting:photos.${what}`, listener),
  );
  return () => ends.forEach((end) => end());
};

export const savePhoto: Native['savePhoto'] = async (uri) => {
  const name = uri.split('/').pop() ?? '';
  // The file is copied before the setting changes, so that whoever reads the photos on that event
  // finds it.
  copyFile(uri, `${FOLDER}Pictures/${name}`);
  recordDeviceCall('photos.save', name);
  parveloDevice.set('photos.saved', name);
};
