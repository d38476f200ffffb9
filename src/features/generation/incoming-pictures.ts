import { useEffect, useRef, useState } from 'react';

import {
  usePrepareGalleryMatch,
  useUploadGalleryImage,
} from '@/features/gallery/templates/mutations';
import { deleteFile } from '@/platform/files';

export type StoredImage = { assetId: string; url: string };

type Incoming = { inputId: string };

/**
 * Pictures on their way into the inputs of a template. Of two for the same input, the later one
 * counts; what arrives after the screen has closed does nothing.
 */
export function useIncomingPictures(templateId: string) {
  const { mutateAsync: upload } = useUploadGalleryImage();
  const { mutateAsync: prepare } = usePrepareGalleryMatch();
  const [incoming, setIncoming] = useState<Incoming[]>([]);
  const newest = useRef(new Map<string, Incoming>());
  useEffect(() => {
    const pictures = newest.current;
    return () => pictures.clear();
  }, []);

  function receive(
    inputId: string,
    call: () => Promise<StoredImage>,
    onStored: (image: StoredImage) => void,
  ): Promise<void> {
    const picture = { inputId };
    newest.current.set(inputId, picture);
    setIncoming((others) => [...others, picture]);
    return bring(call, onStored, {
      isAwaited: () => newest.current.get(inputId) === picture,
      onEnd: () => setIncoming((all) => all.filter((other) => other !== picture)),
    });
  }

  return {
    uploadingInputIds: incoming.map(({ inputId }) => inputId),
    /** A file of ours, which is gone afterwards. */
    upload: (inputId: string, fileUri: string, onStored: (image: StoredImage) => void) =>
      receive(
        inputId,
        () => upload({ fileUri, templateId, inputId }).finally(() => deleteFile(fileUri)),
        onStored,
      ),
    /** One of the user's library. */
    prepare: (inputId: string, assetId: string, onStored: (image: StoredImage) => void) =>
      receive(inputId, () => prepare({ assetId, templateId, inputId }), onStored),
  };
}

/** Fails only while somebody still waits for the picture. */
async function bring(
  call: () => Promise<StoredImage>,
  onStored: (image: StoredImage) => void,
  { isAwaited, onEnd }: { isAwaited: () => boolean; onEnd: () => void },
): Promise<void> {
  try {
    const image = await call();
    if (isAwaited()) onStored(image);
  } catch (error) {
    if (isAwaited()) throw error;
  } finally {
    onEnd();
  }
}
