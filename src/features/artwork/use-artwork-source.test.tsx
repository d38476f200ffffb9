import { act, render } from '@testing-library/react-native';
import { Activity } from 'react';

import {
  type CreationRequest,
  useCreationSessionStore,
} from '@/features/creation/creation-session-store';

import { useArtworkEditorStore } from './artwork-store';
import { useArtworkSource } from './use-artwork-source';

const photo = { uri: 'photo' };
const layers = () => useArtworkEditorStore.getState().layers.map(({ uri }) => uri);

function Editor() {
  useArtworkSource();
  return null;
}
const screen = (mode: 'visible' | 'hidden') => (
  <Activity mode={mode}>
    <Editor />
  </Activity>
);

test.each<[string, CreationRequest | null, string[]]>([
  ['an artwork that began empty', { intent: 'design-artwork' }, ['added']],
  ['an artwork that began with a picture', { intent: 'design-artwork', source: photo }, []],
])('%s is the same after other screens have frozen the editor', async (_case, request, left) => {
  useArtworkEditorStore.getState().reset();
  useCreationSessionStore.setState({ request });
  const { rerender } = await render(screen('visible'));
  await act(() => {
    const { layers: first, removeLayer, addLayer } = useArtworkEditorStore.getState();
    first.forEach(({ id }) => removeLayer(id));
    left.forEach((uri) => addLayer(uri));
  });
  await rerender(screen('hidden'));
  await act(() => useCreationSessionStore.getState().start({ intent: 'customize-product' }));
  await rerender(screen('visible'));
  expect(layers()).toEqual(left);
});
