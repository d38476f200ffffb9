import {
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker';
import { DeviceEventEmitter } from 'react-native';

import { newFileName, takeInFile } from '@/platform/files';

import { disposableFolder } from './disposable-folders';
import { inferImageMimeType } from './image-media-type';
import { holdRestart } from './restart-hold';

const FOLDER = disposableFolder('picked');

/** As the picker describes it. `uri` is a file of ours: whoever picked it deletes it after use. */
export type PickedPicture = ImagePickerAsset;

type PickOptions = {
  /** How many pictures at most. */
  limit?: number;
  /** Lets the user cut one picture to this shape: its width, then its height. */
  crop?: [number, number];
};

/** The camera and the picker count as other apps, and an update would restart ours behind them. */
function visit<Result>(launch: () => Promise<Result>): Promise<Result> {
  const letRestart = holdRestart();
  return launch().finally(letRestart);
}

/**
 * Opens the system's photo picker, which needs no permission. Null when the user cancels; fails when
 * the system cannot cut the picture.
 */
export async function pickPictures(options: PickOptions = {}): Promise<PickedPicture[] | null> {
  const { limit = 1, crop } = options;
  let canBeCut = true;
  // The picker itself answers as if the user had cancelled.
  const failure = DeviceEventEmitter.addListener('photoNotCropped', () => {
    canBeCut = false;
  });
  const { assets } = await visit(() =>
    launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsMultipleSelection: limit > 1,
      selectionLimit: limit,
      // Without it, the system need not keep to the order in which the user chooses.
      orderedSelection: true,
      // Below 1, the picker encodes the picture anew: on black where it was clear, and with a loader that
      // answers again when the network comes back after a failure, which ends the app.
      quality: 1,
      ...(crop && { allowsEditing: true, aspect: crop }),
    }),
  ).finally(() => failure.remove());
  if (!canBeCut) throw new Error('The system cannot cut this picture');
  // Not every picker keeps to the limit.
  return assets && Promise.all(assets.slice(0, limit).map(takeIn));
}

/** The same for a single picture. */
export async function pickPicture(
  options?: Omit<PickOptions, 'limit'>,
): Promise<PickedPicture | undefined> {
  return (await pickPictures(options))?.[0];
}

/** Opens the camera, for which the permission must have been given. Null when the user cancels. */
export async function takePicture(): Promise<PickedPicture | null> {
  const { assets } = await visit(() => launchCameraAsync({ mediaTypes: ['images'], quality: 1 }));
  const [picture] = assets ?? [];
  return picture ? takeIn(picture) : null;
}

async function takeIn(picture: PickedPicture): Promise<PickedPicture> {
  // The name that the picker gives may promise another format than the file has.
  const type = inferImageMimeType({ ...picture, uri: picture.uri.replace(/^data:.*/, '') });
  const extension = type?.replace('image/', '').replace('jpeg', 'jpg') ?? 'jpg';
  const uri = FOLDER + newFileName('photo', extension);
  await takeInFile(picture.uri, uri);
  return { ...picture, uri, mimeType: type };
}
