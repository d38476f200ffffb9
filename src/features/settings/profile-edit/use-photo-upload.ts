import { useState } from 'react';

import { trackViewer } from '@/data/session';
import { copyWithoutMetadata } from '@/features/creation/without-metadata';
import { useOneRun } from '@/lib/one-run';
import { pickPicture } from '@/lib/pick-pictures';
import { holdRestart } from '@/lib/restart-hold';
import { deleteFile } from '@/platform/files';

/** Its width, then its height. */
type Shape = [number, number];
type Save = (upload: () => Promise<unknown>) => Promise<void>;

/**
 * Lets the user choose and cut a photo, and uploads it. Everybody can see it afterwards, and a photo
 * tells where it was taken, so a copy that does not goes up.
 */
export function usePhotoUpload(shape: Shape, upload: (photo: { uri: string }) => Promise<unknown>) {
  const [isUploading, setIsUploading] = useState(false);
  const run = async (save: Save): Promise<void> => {
    const photo = await pickPicture({ crop: shape }).catch((error: unknown) =>
      // There are pictures that the system cannot cut.
      save(() => Promise.reject(error)),
    );
    if (!photo) return;
    setIsUploading(true);
    await save(() => uploadCopy(photo, upload));
  };
  const pickAndUpload = useOneRun((save: Save) => {
    const letRestart = holdRestart();
    return run(save).finally(() => {
      setIsUploading(false);
      letRestart();
    });
  });
  return { isUploading, pickAndUpload };
}

type Photo = Parameters<typeof copyWithoutMetadata>[0];

async function uploadCopy(photo: Photo, upload: (photo: { uri: string }) => Promise<unknown>) {
  const files = [photo.uri];
  const isSameViewer = trackViewer();
  try {
    const { uri } = await copyWithoutMetadata(photo);
    files.push(uri);
    if (!isSameViewer()) throw new Error('The account has changed');
    await upload({ uri });
  } finally {
    files.forEach(deleteFile);
  }
}
