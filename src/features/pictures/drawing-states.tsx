import { Canvas, Group, Image, Skia, type SkImage } from '@shopify/react-native-skia';
import { GLView } from 'expo-gl';
import { useEffect, useState } from 'react';

import { Typography } from '@/components/ui/typography';
import { State } from '@/features/ui-catalog/states/state-section';

import { placedMatrix } from './placed-picture';

const SIZE = { width: 80, height: 40 };

/** Proves in a real build that both ways of drawing work. */
export function DrawingStates() {
  const [picture] = useState(drawSample);
  const answer = useGlAnswer();
  return (
    <>
      <State name="Placed on a canvas: turned by a quarter, and mirrored">
        <Canvas style={{ width: 200, height: 100 }}>
          {[false, true].map((flipX) => {
            const cx = flipX ? 140 : 50;
            const rotation = flipX ? 0 : 90;
            const place = { cx, cy: 50, ...SIZE, rotation, flipX };
            return (
              <Group key={cx} matrix={placedMatrix(place, SIZE)}>
                <Image image={picture} {...SIZE} />
              </Group>
            );
          })}
        </Canvas>
      </State>
      <State name="Read back from GL">
        <Typography testID="gl">{answer}</Typography>
      </State>
    </>
  );
}

/** Red on the left, blue on the right. */
function drawSample(): SkImage {
  const { width, height } = SIZE;
  const surface = Skia.Surface.Make(width, height);
  if (!surface) throw new Error('No surface to draw on');
  const canvas = surface.getCanvas();
  const paint = Skia.Paint();
  paint.setColor(Skia.Color('red'));
  canvas.drawRect(Skia.XYWHRect(0, 0, width / 2, height), paint);
  paint.setColor(Skia.Color('blue'));
  canvas.drawRect(Skia.XYWHRect(width / 2, 0, width / 2, height), paint);
  return surface.makeImageSnapshot();
}

function useGlAnswer(): string {
  const [answer, setAnswer] = useState('');
  useEffect(() => {
    void GLView.createContextAsync().then((gl) => {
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
