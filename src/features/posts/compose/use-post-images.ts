import { useLingui } from '@lingui/react';
import { useEffect, useRef, useState } from 'react';

import { showError, showToast } from '@/components/ui/toast';
import { useOneRun } from '@/lib/one-run';
import { pickPictures } from '@/lib/pick-pictures';
import { deleteFile } from '@/platform/files';

import { addPickedImages, MOST_POST_IMAGES, type PickedPostImage } from './picked-images';

/** The pictures of a post that is being written, and their files. */
export function usePostImages() {
  const { _ } = useLingui();
  const [held, setHeld] = useState<PickedPostImage[]>([]);
  const files = useRef(new Set<string>());
  const lastUse = useRef<Promise<unknown>>(Promise.resolve());
  useEffect(() => {
    const own = files.current;
    // A publication goes on without its screen, and still needs them.
    return () => void lastUse.current.catch(() => {}).then(() => own.forEach(deleteFile));
  }, []);

  const add = useOneRun(async () => {
    const room = MOST_POST_IMAGES - held.length;
    if (room <= 0) {
      showToast({ text: _('kwWE97' /* You can add up to 9 images */), preset: 'info' });
      return;
    }
    const picked = await pickPictures({ limit: room }).catch(() =>
      showError(_('a17rj_' /* Couldn't read this image. … */)),
    );
    if (!picked) return;
    for (const { uri } of picked) files.current.add(uri);
    setHeld((images) => addPickedImages(images, picked));
  });
  return {
    held,
    add: () => void add(),
    remove: (id: string) => setHeld((images) => images.filter((image) => image.id !== id)),
    keepDuring: (use: Promise<unknown>) => {
      lastUse.current = use;
    },
  };
}
