/*
 * Opens the full-screen picture viewer in three ways: at a later picture, with a delete button
 * below, and with a picture that cannot be found. One state value names the open viewer, so two
 * can never be visible together.
 */
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { useState } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { MISSING_PICTURE, sampleWork } from './sample-pictures';

/**
 * The ids run from "1" to "4", so a start index of 2 opens the picture with id "3".
 */
const ALL = [1, 2, 3, 4].map((number) => ({ id: `${number}`, url: sampleWork(number) }));
const MISSING = [{ id: 'missing', url: MISSING_PICTURE }];

export function ImageViewerStates() {
  const [open, setOpen] = useState<'all' | 'removable' | 'missing' | null>(null);
  // Lives outside the viewer, so deleted pictures stay gone when it is closed and opened again.
  const [images, setImages] = useState(ALL);
  const close = () => setOpen(null);
  // Removing index 1 from ids 1, 2, 3, 4 leaves 1, 3, 4.
  const remove = (index: number) => {
    setImages(images.filter((_image, at) => at !== index));
    // `images` is still the list from before the removal, so a length of 1 means that the last
    // picture has just gone.
    if (images.length === 1) close();
  };
  return (
    <View className="flex-row flex-wrap gap-2">
      <Button size="sm" variant="secondary" onPress={() => setOpen('all')}>
        Open the third picture
      </Button>
      <Button size="sm" variant="secondary" onPress={() => setOpen('removable')}>
        With a bar below
      </Button>
      <Button size="sm" variant="secondary" onPress={() => setOpen('missing')}>
        A missing picture
      </Button>
      <ImageViewerModal images={ALL} initialIndex={2} onClose={close} visible={open === 'all'} />
      <ImageViewerModal
        images={images}
        initialIndex={0}
        onClose={close}
        renderBottomBar={(index) => (
          <View className="items-center">
            <Button variant="destructive" onPress={() => remove(index)}>
              <Icon as={TrashIcon} />
              <Button.Label>Delete</Button.Label>
            </Button>
          </View>
        )}
        visible={open === 'removable'}
      />
      <ImageViewerModal
        images={MISSING}
        initialIndex={0}
        onClose={close}
        visible={open === 'missing'}
      />
    </View>
  );
}
