import {
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker';

import { cacheFolder, newFileName, takeInFile } from '@/platform/files';

import { inferImageMimeType } from './image-media-type';

const FOLDER = `${cacheFolder}picked/`;

/** As the picker describes it. `uri` is a file of ours: whoever picked it deletes it after use. */
export type PickedPicture = ImagePickerAsset;

type PickOptions = {
  /** How many pictures at most. */
  limit?: number;
  /** Below 1, the system encodes the picture anew. */
  quality?: number;
};

/** Opens the system's photo picker, which needs no permission. Null when the user cancels. */
export async function pickPictures(options: PickOptions = {}): Promise<PickedPicture[] | null> {
  const { limit = 1, quality = 1 } = options;
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: limit > 1,
    selectionLimit: limit,
    // Without it, the system need not keep to the order in which the user chooses.
    orderedSelection: true,
    quality,
  });
  // Not every picker keeps to the limit.
  return assets && Promise.all(assets.slice(0, limit).map(takeIn));
}

/** Opens the camera, for which the permission must have been given. Null when the user cancels. */
export async function takePicture(): Promise<PickedPicture | null> {
  const { assets } = await launchCameraAsync({ mediaTypes: ['images'], quality: 1 });
  const [picture] = assets ?? [];
  return picture ? takeIn(picture) : null;
}

async function takeIn(picture: PickedPicture): Promise<PickedPicture> {
  // The name that the picker gives may promise another format than the file has.
  const type = inferImageMimeType({ ...picture, uri: picture.uri.replace(/^data:.*/, '') });
  const extension = type?.replace('image/', '').replace('jpeg', 'jpg') ?? 'jpg';
  const uri = FOLDER + newFileName('photo', extension);
  await takeInFile(picture.uri, uri);
  return { ...picture, uri };
}
