import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import type { TapGesture } from 'react-native-gesture-handler';
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils';

import { renderScreen } from '../../../tests/support/render-screen';
import { ImageViewerModal } from './image-viewer';

const images = ['koi', 'sun', 'moon'].map((id) => ({ id, url: `https://example.com/${id}.png` }));

function Album() {
  const [opened, setOpened] = useState<number | null>(2);
  return (
    <ImageViewerModal
      images={images}
      initialIndex={opened ?? 0}
      onClose={() => setOpened(null)}
      visible={opened !== null}
    />
  );
}

test('the last picture stays in sight while the viewer fades away', async () => {
  await renderScreen(<Album />);
  await fireEvent.press(await screen.findByTestId('image-viewer-close-action'));
  expect(screen.getByText('3 / 3')).toBeTruthy();
});

test('the second tap of the double tap that opened it does not close it', async () => {
  const clock = jest.spyOn(performance, 'now').mockReturnValue(0);
  const close = jest.fn();
  await renderScreen(<ImageViewerModal images={images} initialIndex={0} onClose={close} visible />);
  const pages = await screen.findByTestId('image-viewer-pages');
  // Its time begins with the first frame.
  await act(async () => void (await new Promise(requestAnimationFrame)));
  const tapAt = async (time: number) => {
    clock.mockReturnValue(time);
    await fireEvent(pages, 'touchStart');
    // The picture waits to see whether another tap follows.
    clock.mockReturnValue(time + 500);
    await act(async () => {
      fireGestureHandler<TapGesture>(getByGestureTestId('image-viewer-tap'));
      await new Promise(requestAnimationFrame);
    });
  };
  await tapAt(200);
  expect(close).not.toHaveBeenCalled();
  await tapAt(1000);
  expect(close).toHaveBeenCalled();
  clock.mockRestore();
});
