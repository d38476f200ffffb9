import { fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../../tests/support/render-screen';
import { useArtworkEditorStore } from '../artwork-store';
import { createLayer } from '../document';
import { useMeasuredImages } from '../measured-images';
import { ArtworkCanvas } from './artwork-canvas';

function Canvas() {
  return (
    <ArtworkCanvas
      height={300}
      images={useMeasuredImages('test')}
      onEmptyPress={() => {}}
      roomBelow={0}
      selectedLayerNumber={0}
      viewportHeight={300}
      viewportWidth={300}
      width={300}
    />
  );
}

const selected = () => {
  const { layers, selectedLayerId } = useArtworkEditorStore.getState();
  return layers.find(({ id }) => id === selectedLayerId);
};

test('a layer can be chosen, scaled and turned without seeing it', async () => {
  const layers = ['koi', 'sun'].map((name) => createLayer(`https://example.com/${name}.png`, name));
  useArtworkEditorStore.setState({ layers, selectedLayerId: null });
  await renderScreen(<Canvas />);
  const act = async (role: 'button' | 'slider', name: string, actionName: string) => {
    const control = await screen.findByRole(role, { name });
    expect(control.props.accessibilityActions).toContainEqual(
      expect.objectContaining({ name: actionName }),
    );
    await fireEvent(control, 'accessibilityAction', { nativeEvent: { actionName } });
  };

  await act('button', 'Layer 2', 'activate');
  expect(selected()).toMatchObject({ name: 'sun', scale: 1, rotation: 0 });
  await act('slider', 'Rotate and scale', 'decrement');
  await act('slider', 'Rotate and scale', 'left');
  expect(selected()).toMatchObject({ name: 'sun', scale: 0.9, rotation: -15 });
  await act('button', 'Layer 1', 'activate');
  expect(selected()).toMatchObject({ name: 'koi', scale: 1, rotation: 0 });
});
