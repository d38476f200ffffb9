import { fireEvent, screen } from '@testing-library/react-native';
import { launchImageLibraryAsync } from 'expo-image-picker';
import { Pressable } from 'react-native';

import { renderScreen } from '../../../../tests/support/render-screen';
import { useImageUpload } from './use-image-upload';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));

function AddButton() {
  const { add } = useImageUpload('tee');
  return <Pressable accessibilityLabel="Add" onPress={() => add('COVER')} role="button" />;
}

test('whoever picks a photo that the phone cannot read hears of it', async () => {
  const failure = Object.assign(new Error('No such file'), { code: 'ERR_FAILED_TO_READ_IMAGE' });
  jest.mocked(launchImageLibraryAsync).mockRejectedValue(failure);
  await renderScreen(<AddButton />);
  await fireEvent.press(await screen.findByRole('button', { name: 'Add' }));
  expect(await screen.findByText("The image wasn't uploaded. Please try again.")).toBeTruthy();
});
