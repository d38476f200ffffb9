/*
 * Shows a photo grid whose tiles can be added and removed, then fixed tiles that are busy, failed,
 * disabled or sized. The add tiles share one handler, which waits 800 ms and then appends a number
 * to the list. That number gives the tile its key, label and picture.
 */
import { useState } from 'react';

import { AddPhotoTile, PhotoGrid, PhotoTile } from '@/components/ui/photo-grid';
import { showToast } from '@/components/ui/toast';
import { sampleWork } from './sample-pictures';
import { State } from './state-section';

/**
 * The first grid drops its add tile once the list holds this many.
 */
const MOST = 6;

export function PhotoGridStates() {
  const [photos, setPhotos] = useState([0, 1]);
  const [isAdding, setIsAdding] = useState(false);
  const add = () => {
    setIsAdding(true);
    setTimeout(() => {
      setIsAdding(false);
      // One more than the highest number, so that no key repeats: [0, 2] gives 3, where the length
      // would give 2 again. The -1 lets an empty list start at 0. The updater reads the list when
      // the timer fires, so a removal made during the wait is kept.
      setPhotos((before) => [...before, Math.max(-1, ...before) + 1]);
    }, 800);
  };
  return (
    <>
      <State name={`Up to ${MOST}, added and removed`}>
        <PhotoGrid>
          {photos.map((photo) => (
            <PhotoTile
              key={photo}
              accessibilityLabel={`Photo ${photo + 1}`}
              onPress={() => showToast(`Photo ${photo + 1}`)}
              onRemove={() => setPhotos(photos.filter((other) => other !== photo))}
              removeLabel={`Remove photo ${photo + 1}`}
              source={sampleWork(photo, 1)}
            />
          ))}
          {photos.length < MOST && (
            <AddPhotoTile busy={isAdding} label="Add photos" onPress={add} />
          )}
        </PhotoGrid>
      </State>
      <State name="Busy, failed, without a picture">
        <PhotoGrid>
          <PhotoTile accessibilityLabel="Busy" busy source={sampleWork(3, 1)} status="Uploading" />
          <PhotoTile accessibilityLabel="Failed" source={sampleWork(4, 1)} status="Try again" />
          <AddPhotoTile disabled label="Add photos" onPress={add} />
        </PhotoGrid>
      </State>
      <State name="Tiles with a size">
        <PhotoGrid>
          <PhotoTile accessibilityLabel="Photo" size={80} source={sampleWork(5, 1)} />
          <AddPhotoTile caption={null} label="Add photos" onPress={add} size={80} />
        </PhotoGrid>
      </State>
    </>
  );
}
