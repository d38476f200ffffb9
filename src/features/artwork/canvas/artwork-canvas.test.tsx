/*
 * Renders the canvas on the real editor store and checks that accessibility actions alone can
 * select and change a layer, and that layer gestures may run beside the viewport's pinch. Layers
 * go into the store before rendering, because the canvas reads them from there. Results are read
 * from the store or the gesture config, not from what is drawn.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { getByGestureTestId } from 'react-native-gesture-handler/jest-utils';

import { renderCoverable } from '../../../../tests/support/covered-screen';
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
    // The event below reaches the handler even for an action that is not offered to a screen
    // reader, so the offer is checked first.
    expect(control.props.accessibilityActions).toContainEqual(
      expect.objectContaining({ name: actionName }),
    );
    await fireEvent(control, 'accessibilityAction', { nativeEvent: { actionName } });
  };

  await act('button', 'Layer 2', 'activate');
  expect(selected()).toMatchObject({ name: 'sun', scale: 1, rotation: 0 });
  await act('slider', 'Rotate and scale', 'decrement');
  await act('slider', 'Rotate and scale', 'left');
  // One step down takes the scale from 1 to 0.9, and one step left takes the rotation from 0 to
  // -15.
  expect(selected()).toMatchObject({ name: 'sun', scale: 0.9, rotation: -15 });
  await act('button', 'Layer 1', 'activate');
  // The first layer still has its initial values, so the steps changed only the layer selected at
  // the time.
  expect(selected()).toMatchObject({ name: 'koi', scale: 1, rotation: 0 });
});

test('two fingers enlarge the view from a layer as well, also once other screens have lain above', async () => {
  const layer = createLayer('https://example.com/koi.png', 'koi');
  useArtworkEditorStore.setState({ layers: [layer], selectedLayerId: layer.id });
  const { coverAndShow } = await renderCoverable(<Canvas />);
  await coverAndShow();
  // Read after the canvas was covered and shown again, so the relation has to hold for the pinch
  // handler registered by then.
  const { handlerTag } = getByGestureTestId('artwork-viewport-pinch');
  for (const gesture of ['tap', 'pan', 'handle']) {
    const { config } = getByGestureTestId(`artwork-layer-${gesture}-${layer.id}`);
    expect(config.simultaneousWith).toContain(handlerTag);
  }
});
