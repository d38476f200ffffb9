import { useState } from 'react';

import { trackViewer } from '@/data/session';
import { copyWithoutMetadata } from '@/features/creation/without-metadata';
import { useOneRun } from '@/lib/one-run';
import { pickPictures } from '@/lib/pick-pictures';
import { holdRestart } from '@/lib/restart-hold';
import { deleteFile } from '@/platform/files';

type Shape = { crop: [number, number]; quality: number };

/**
 * Lets the user choose and cut a photo, and uploads it. Everybody can see it afterwards, and a photo
 * tells where it was taken, so a copy that does not goes up.
 */
export function usePhotoUpload(shape: Shape, upload: (photo: { uri: string }) => Promise<unknown>) {
  const [isUploading, setIsUploading] = useState(false);
  const pickAndUpload = useOneRun(
    async (save: (upload: () => Promise<unknown>) => Promise<void>) => {
      const letRestart = holdRestart();
      try {
        const photo = await pickPictures(shape).then(
          (photos) => photos?.[0],
          // There are pictures that the system cannot cut.
          (error: unknown) => save(() => Promise.reject(error)),
        );
        if (!photo) return;
        setIsUploading(true);
        await save(() => uploadCopy(photo, upload));
      } finally {
        setIsUploading(false);
        letRestart();
      }
    },
  );
  return { isUploading, pickAndUpload };
}

type Photo = Parameters<typeof copyWithoutMetadata>[0];

async function uploadCopy(photo: Photo, upload: (photo: { uri: string }) => Promise<unknown>) {
  const files = [photo.uri];
  const isSameViewer = trackViewer();
  try {
    const uri = await copyWithoutMetadata(photo);
    files.push(uri);
    if (!isSameViewer()) throw new Error('The account has changed');
    await upload({ uri });
  } finally {
    files.forEach(deleteFile);
  }
}
