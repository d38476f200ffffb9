import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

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
