/** @jest-environment ./tests/support/drawing-environment.js */
import { render, screen, waitFor } from '@testing-library/react-native';
import { Profiler } from 'react';
import { makeMutable } from 'react-native-reanimated';

import { createProductArtwork } from '@/features/quick-design/artwork';
import { newInstance } from '@/features/quick-design/design-instance';

import { drawnPicture, pngOf } from '../../../../tests/support/drawn-picture';
import { InstanceLayer } from './instance-layer';
import { NO_PATTERN } from './live-pattern';

const picture = (width: number, height: number) => {
  const bytes = pngOf(drawnPicture(width, height, [['#ff0000ff', 0, 0, width, height]]));
  return `data:image/png;base64,${Buffer.from(bytes).toString('base64')}`;
};

test('a picture lies at its place from its first frame on, and so does its cut-out', async () => {
  const photo = picture(200, 100);
  // The box stays 200 by 100 for both pictures, so at scale 0.5 each should cover 100 by 50,
  // beginning at 80, 60.
  const instance = {
    ...newInstance({ ...createProductArtwork(photo), box: { width: 200, height: 100 } }),
    ...{ translateX: 80, translateY: 60, scale: 0.5 },
  };
  const live = makeMutable(NO_PATTERN);
  const drawn: { image: unknown; place: number[] }[] = [];
  // What the canvas gets with each commit, before the animation thread has its next turn.
  const note = () => {
    // Neither node exists until a picture is held, so commits before that are not noted.
    const [group] = screen.container.queryAll(({ type }) => type === 'skGroup');
    const [image] = screen.container.queryAll(({ type }) => type === 'skImage');
    if (!group || !image) return;
    // The matrix is a flat list by rows, so the two gaps skip the skews.
    const [scaleX, , left, , scaleY, top] = group.props.matrix.get();
    const { width, height } = image.props;
    drawn.push({ image: image.props.image, place: [left, top, width * scaleX, height * scaleY] });
  };
  const layer = (imageUri: string) => (
    <Profiler id="canvas" onRender={note}>
      <InstanceLayer
        instance={{ ...instance, imageUri }}
        isShown
        live={live}
        onImagesChange={() => {}}
      />
    </Profiler>
  );
  const { rerender } = await render(<></>);
  // The second picture has a quarter of the width and height. Drawn by its own size instead of the
  // box, it would cover 25 by 12.5.
  for (const uri of [photo, picture(50, 25)]) {
    // Undefined in the first round and the first picture's image in the second, so each round
    // waits for a new image.
    const before = drawn.at(-1)?.image;
    await rerender(layer(uri));
    await waitFor(() => expect(drawn.at(-1)?.image).not.toBe(before));
  }
  // One commit at another place would add a second entry, and no commits would leave the list
  // empty.
  expect([...new Set(drawn.map(({ place }) => String(place)))]).toEqual(['80,60,100,50']);
});
