import { useLingui } from '@lingui/react';
import { create } from 'zustand';

import { showError } from '@/components/ui/toast';
import { readBefore } from '@/data/make-once';
import { uploadFile } from '@/data/upload-file';
import { AccountChangedError, uploadInOrder } from '@/data/upload-in-order';
import { sendSignedIn } from '@/data/write';
import { copyWithoutMetadata } from '@/features/creation/without-metadata';
import { useAppendImages } from '@/features/product/managed/mutations';
import { managedImages } from '@/features/product/managed/queries';
import { apiErrorMessage, contentModerationErrorMessage } from '@/lib/api-errors';
import { useOneRun } from '@/lib/one-run';
import { type PickedPicture, pickPictures } from '@/lib/pick-pictures';
import { holdRestart } from '@/lib/restart-hold';
import { deleteFile, fileMd5 } from '@/platform/files';

import { useReport } from '../use-report';

const MOST_AT_ONCE = 20;

type Progress = { done: number; total: number };

/** By products. Whoever leaves one and comes back finds its upload still under way. */
const useUploads = create<Record<string, Progress | undefined>>(() => ({}));

/** Adds photos from the phone to a product. It goes on when the user leaves the screen. */
export function useImageUpload(id: string) {
  const { _ } = useLingui();
  const report = useReport();
  const { mutateAsync: appendImages } = useAppendImages(id);
  const progress = useUploads((uploads) => uploads[id]);
  const setProgress = (newest?: Progress) => useUploads.setState({ [id]: newest });

  const describe = (error: unknown) =>
    contentModerationErrorMessage(error, {
      rejected: _('0QKx_8' /* This image didn't pass review. Replace it and try again. */),
      unavailable: _('ml3Ci8' /* Content review is unavailable. Please try again later. */),
    }) ?? apiErrorMessage(error, _('Ms3Gx8' /* The image wasn't uploaded. Please try again. */));

  const add = useOneRun(async (imageType: string) => {
    const photos = await pickPictures({ limit: MOST_AT_ONCE }).catch(
      // It fails for a photo that is only in the cloud, for instance, while the phone is offline.
      (error: unknown) => showError(describe(error)),
    );
    if (!photos?.length) return;
    const total = photos.length;
    setProgress({ done: 0, total });
    const allowRestart = holdRestart();
    try {
      const images = await uploadInOrder(photos, upload, (done) => {
        setProgress({ done, total });
        if (done === 1) readBefore(managedImages(id));
      });
      await report(
        appendImages(images.map((image) => ({ ...image, imageType }))),
        _('ERjpl3' /* {0} images added */, { 0: total }),
        () => _('chpYi8' /* Save failed, please try again */),
      );
    } catch (error) {
      if (!(error instanceof AccountChangedError)) showError(describe(error));
    }
    photos.forEach(({ uri }) => deleteFile(uri));
    allowRestart();
    setProgress();
  });
  return { add, progress };
}

/** Without what the photo tells of where and when it was taken. */
async function upload(photo: PickedPicture): Promise<{ assetId: string; photoMd5: string }> {
  const { uri } = await copyWithoutMetadata(photo);
  try {
    const { assetId } = await sendSignedIn(() => uploadFile({ uri }));
    return { assetId, photoMd5: await fileMd5(photo.uri) };
  } finally {
    deleteFile(uri);
  }
}
