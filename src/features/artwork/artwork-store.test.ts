import { useArtworkEditorStore } from './artwork-store';
import {
  type ArtworkTemplateChoice,
  getArtworkExportSize,
  prioritizeLayerTemplateChoices,
  resolveArtworkProcessingSourceUri,
} from './document';

const store = () => useArtworkEditorStore.getState();
const photo = { uri: 'photo', contentType: 'image/png', width: 400, height: 300 };
const template = (id: string): ArtworkTemplateChoice => ({
  ...{ id, kind: 'STYLE_REF', name: id, prompt: '', thumbnail: { uri: '' } },
  ...{ defaultRatio: '1:1', source: 'recommended' },
});
const begin = () => {
  store().reset();
  store().start({ source: photo });
  return store().layers[0]!.id;
};

test('the same picture goes on with its artwork, another one begins anew', () => {
  const first = begin();
  store().addLayer('second');
  store().start({ source: photo });
  expect(store().layers).toHaveLength(2);
  store().start({ source: { uri: 'other' } });
  expect(store().layers).toMatchObject([{ uri: 'other' }]);
  expect(store().layers[0]!.id).not.toBe(first);
});

test('a new step takes the place of those that were taken back', () => {
  const id = begin();
  for (let turn = 1; turn <= 10; turn += 1) store().updateLayer(id, { rotation: turn });
  for (let step = 0; step < 3; step += 1) store().undo();
  expect(store()).toMatchObject({ historyIndex: 7, layers: [{ rotation: 7 }] });
  store().updateLayer(id, { rotation: 90 });
  store().redo();
  expect([store().history.length, store().historyIndex]).toEqual([9, 8]);
});

test('another shape of the canvas leaves no layer outside, and undo puts it back', () => {
  const id = begin();
  store().updateLayer(id, { translateX: 0.6, translateY: -0.5 });
  store().setRatio('3:4');
  expect(store().layers[0]).toMatchObject({ translateX: 0.45, translateY: -0.45 });
  store().undo();
  expect(store()).toMatchObject({ ratio: 'default', layers: [{ translateX: 0.6 }] });
});

test.each([
  ['the middle one', 1, 2],
  ['the top one', 2, 1],
])('without %s, a neighbour is selected', (_case, removed, next) => {
  begin();
  store().addLayer('two');
  store().addLayer('three');
  const ids = store().layers.map(({ id }) => id);
  store().selectLayer(ids[removed]!);
  store().removeLayer(ids[removed]!);
  expect(store().selectedLayerId).toBe(ids[next]);
});

test('what comes late does not land on a layer that has another picture by now', () => {
  const id = begin();
  expect(store().replaceLayerSource(id, 'new', 'photo')).toBe(true);
  const cutout = { kind: 'cutout', uri: 'cut' } as const;
  expect(store().setLayerCutout(id, cutout, 'photo')).toBe(false);
  expect(store().setLayerSourceAssetId(id, 'asset', 'photo')).toBe(false);
  expect(store().layers).toMatchObject([{ uri: 'new', cutoutUri: null, sourceAssetId: null }]);
});

test('the place in the library is known in every state to come back to', () => {
  const id = begin();
  store().updateLayer(id, { rotation: 5 });
  const reference = store().saveDraft();
  store().setLayerSourceAssetId(id, 'asset');
  store().undo();
  expect(store().layers).toMatchObject([{ rotation: 0, sourceAssetId: 'asset' }]);
  store().start({ source: { uri: 'export' }, draftReference: reference });
  expect(store().layers).toMatchObject([{ rotation: 5, sourceAssetId: 'asset' }]);
});

test('cut-outs and styles begin with what the shown one began with', () => {
  const id = begin();
  store().setLayerCutout(id, { kind: 'patternCutout', uri: 'cut' });
  expect(resolveArtworkProcessingSourceUri(store().layers[0]!, 'cutout')).toBe('photo');
  expect(resolveArtworkProcessingSourceUri(store().layers[0]!, 'style')).toBe('cut');
  const inked = { template: template('ink'), inputUri: 'cut' };
  store().setLayerTemplateResult(id, { ...inked, uri: 'inked' });
  store().setLayerTemplateResult(id, { ...inked, uri: 'inked again' });
  expect(resolveArtworkProcessingSourceUri(store().layers[0]!, 'style')).toBe('cut');
  expect(store().layers[0]!.templateResults).toHaveLength(1);
});

test('a draft that is opened again waits only for what is made for its layers', () => {
  const id = begin();
  const job = { template: template('ink'), targetLayerId: id, targetImageUri: 'photo' };
  const reference = store().saveDraft();
  const later = store().addLayer('second');
  expect(store().setTemplateGeneration({ ...job, taskId: '1', targetSourceUri: 'old' })).toBe(
    false,
  );
  for (const taskId of ['1', '2', '2']) {
    store().setTemplateGeneration({ ...job, taskId, targetSourceUri: 'photo' });
  }
  store().setTemplateGeneration({
    ...job,
    ...{ taskId: '3', targetLayerId: later, targetSourceUri: 'second' },
  });
  store().clearTemplateGeneration('1');
  expect(store().templateGenerations.map(({ taskId }) => taskId)).toEqual(['2', '3']);
  store().start({ source: { uri: 'export' }, draftReference: reference });
  expect(store().templateGenerations.map(({ taskId }) => taskId)).toEqual(['2']);
});

test.each([
  ['what was used comes first', undefined, 'abc'],
  ['what is seen keeps its place', ['c', 'x', 'a'], 'cab'],
])('templates of a layer: %s', (_case, visibleOrder, expected) => {
  const [a, b, c] = ['a', 'b', 'c'].map(template);
  const choices = prioritizeLayerTemplateChoices({
    results: [{ template: a }, {}],
    generations: [{ template: a }, { template: b }],
    recommendations: [c, b, undefined],
    visibleOrder,
  });
  expect(choices.map(({ id }) => id).join('')).toBe(expected);
});

test.each([
  ['3:4', 1, [1080, 1440]],
  ['16:9', 1, [1920, 1080]],
  ['default', 0.7, [1080, 1543]],
  ['default', -1, [1080, 1080]],
] as const)('%s with %d is exported in full', (ratio, aspect, [width, height]) => {
  expect(getArtworkExportSize(ratio, aspect)).toEqual({ width, height });
});
