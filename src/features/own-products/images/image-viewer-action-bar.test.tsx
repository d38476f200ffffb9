import { screen } from '@testing-library/react-native';

import { renderScreen } from '../../../../tests/support/render-screen';
import { ImageViewerActionBar } from './image-viewer-action-bar';
import { useImageTypeLabel } from './image-type-label';

type BarProps = { imageType: string; isMain: boolean };

function Bar({ imageType, isMain }: BarProps) {
  const image = { id: 'a', url: 'a.png', imageType, isMain, sortOrder: 0, isSystemSeeded: false };
  return (
    <ImageViewerActionBar
      canDelete
      canSetMain
      image={image}
      isPending={false}
      onDelete={() => {}}
      onSetMain={() => {}}
      typeLabel={useImageTypeLabel()(imageType)}
    />
  );
}

test.each([
  ['the cover says so once', 'COVER', true, ['Cover']],
  ['a picture that could be the cover does not say that it is', 'COVER', false, []],
  ['any other says what it is for', 'DETAIL', false, ['Detail images']],
])('%s', async (_case, imageType, isMain, marks) => {
  await renderScreen(<Bar imageType={imageType} isMain={isMain} />);
  await screen.findByText('Delete');
  const shown = screen.queryAllByText(/^(Cover|Detail images)$/);
  expect(shown.map(({ props }) => props.children)).toEqual(marks);
});
