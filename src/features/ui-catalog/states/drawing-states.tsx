/*
 * Draws one sample picture in two places, first on a live Skia canvas and then into a PNG file, so
 * that the two can be compared by eye. Both use the same list of places and the same size. The
 * file also feeds the buttons that save and share it. Apart from this, a GL context is cleared to
 * a known colour and one pixel of it is shown as text.
 */
import { Canvas, Group, Image as SkiaImage, useImage } from '@shopify/react-native-skia';
import { GLView } from 'expo-gl';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Image } from '@/components/ui/image';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { drawToFile } from '@/features/pictures/draw-to-file';
import { holdPicture } from '@/features/pictures/held-picture';
import {
  drawPlaced,
  placedMatrix,
  type PicturePlace,
  SMOOTH,
} from '@/features/pictures/placed-picture';
import { savePicture } from '@/features/pictures/save-picture';
import { shareImageViaSystem } from '@/features/sharing/share-actions';
import { cacheFolder } from '@/platform/files';

import { sampleWork } from './sample-pictures';
import { State } from './state-section';

const SIZE = { width: 300, height: 140 };
/**
 * The second place is turned and mirrored, so the comparison covers both. `cx` is also the React
 * key on the canvas, so two places must not have the same one.
 */
const PLACES: PicturePlace[] = [
  { cx: 70, cy: 70, width: 90, height: 120, rotation: 0 },
  { cx: 200, cy: 70, width: 90, height: 120, rotation: 75, flipX: true },
];

/** Shows in a real build that a canvas, a file and GL draw alike. */
export function DrawingStates() {
  // Null until the picture has loaded; the canvas stays empty till then.
  const picture = useImage(sampleWork(0));
  const [file, setFile] = useState<string | null>(null);
  // `void` drops the promise, because React would take a returned value for a cleanup function.
  useEffect(() => void drawSample().then(setFile), []);
  const answer = useGlAnswer();
  return (
    <>
      <State name="On a canvas">
        <View style={SIZE} testID="drawn-canvas">
          <Canvas style={SIZE}>
            {picture &&
              PLACES.map((place) => {
                // The image is drawn at its own pixel size, and the matrix, worked out from that
                // same size, brings it to its place.
                const size = { width: picture.width(), height: picture.height() };
                return (
                  <Group key={place.cx} matrix={placedMatrix(place, size)}>
                    <SkiaImage image={picture} {...size} sampling={SMOOTH} />
                  </Group>
                );
              })}
          </Canvas>
        </View>
      </State>
      <State name="In a file, for photos and other apps">
        {file && (
          <>
            <View style={SIZE} testID="drawn-file">
              <Image source={file} imageDelivery="source" style={SIZE} />
            </View>
            <View className="flex-row gap-2">
              <Button onPress={() => savePicture(file).then(showToast)} size="sm">
                Save to photos
              </Button>
              <Button onPress={() => shareImageViaSystem(file)} size="sm" variant="outline">
                Share
              </Button>
            </View>
          </>
        )}
      </State>
      <State name="Read back from GL">
        <Typography testID="drawn-gl">{answer}</Typography>
      </State>
    </>
  );
}

/**
 * The callback draws from the held image, so `release` must come after the call to `drawToFile`.
 */
async function drawSample(): Promise<string | null> {
  const { image, release } = await holdPicture(sampleWork(0));
  const file = { ...SIZE, format: 'png', folder: cacheFolder, name: 'sample' } as const;
  const uri = drawToFile(file, (canvas) =>
    drawPlaced(
      canvas,
      PLACES.map((place) => ({ ...place, image })),
    ),
  );
  release();
  return uri;
}

/**
 * The answer is empty until the pixel has been read. Channels are scaled by 255, so 0.2, 0.4, 0.6
 * and 1 should read "51 102 153 255".
 */
function useGlAnswer(): string {
  const [answer, setAnswer] = useState('');
  useEffect(() => {
    void GLView.createContextAsync().then((gl) => {
      // Starts as four zeros, one byte per channel. It is turned into text before the context is
      // destroyed.
      const pixel = new Uint8Array(4);
      gl.clearColor(0.2, 0.4, 0.6, 1);
      gl.clear(gl.COLOR_BUFFER_BIT);
      gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
      setAnswer(pixel.join(' '));
      return GLView.destroyContextAsync(gl);
    });
  }, []);
  return answer;
}
