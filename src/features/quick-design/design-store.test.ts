import { isRestartHeld } from '@/lib/restart-hold';

import { createProductArtwork, upsertProductArtworkVariant } from './artwork';
import { useDesignStore } from './design-store';
import type { Side } from './sides';

const design = () => useDesignStore.getState();
const pictures = (side: Side) => design().instancesBySide[side].map(({ imageUri }) => imageUri);
const chosen = () =>
  design().instancesBySide[design().activeSide].find(
    ({ id }) => id === design().selectedInstanceId,
  );
const at = (translateX: number) => design().updatePatternTransform({ translateX, scale: 0.5 });

beforeEach(() => design().reset());

test('the same picture again keeps its places, another one begins anew', () => {
  design().setOriginalProductArtwork('a');
  at(7);
  design().pushHistory();
  design().setOriginalProductArtwork('a', 'asset');
  expect(chosen()).toMatchObject({ translateX: 7, productArtwork: { sourceAssetId: 'asset' } });
  expect(design()._history).toHaveLength(1);

  design().addProductArtworkLayer('b');
  design().setActiveSide('back');
  design().removeInstance(chosen()!.id);
  design().setActiveSide('front');
  const [bottom] = design().instancesBySide.front;
  design().setOriginalImage('c');
  expect([pictures('front'), pictures('back')]).toEqual([['c'], ['c']]);
  expect(chosen()).toMatchObject({ id: bottom!.id, translateX: 0, scale: 1 });
  expect(design()).toMatchObject({ _history: [], patternTransform: { translateX: 0, scale: 1 } });

  design().setOriginalImage(null);
  expect(design()).toMatchObject({
    instancesBySide: { front: [], back: [] },
    isPatternSelected: false,
  });
});

test('without the selected picture the one above it takes over, or else the one below', () => {
  for (const uri of ['a', 'b', 'c']) design().addProductArtworkLayer(uri);
  design().selectInstance(design().instancesBySide.front[1]!.id);
  const next: (string | undefined)[] = [];
  for (let left = 3; left > 0; left -= 1) {
    design().removeInstance(design().selectedInstanceId!);
    next.push(chosen()?.imageUri);
  }
  expect(next).toEqual(['c', 'a', undefined]);
  expect(design()).toMatchObject({ isPatternSelected: false, createdProductId: null });
});

test('a picture of the other side cannot be selected', () => {
  design().setOriginalProductArtwork('a');
  design().selectInstance(design().instancesBySide.back[0]!.id);
  expect(design()).toMatchObject({ selectedInstanceId: null, isPatternSelected: false });
});

test('a new variant shows in the same place, and the box stays that of the first picture', () => {
  design().setOriginalProductArtwork('photo');
  design().setArtworkBox('photo', { width: 2000, height: 1000 });
  at(30);
  const { id, productArtwork } = chosen()!;
  const cutout = { id: 'cutout:subject', kind: 'subject-cutout', uri: 'cut' } as const;
  design().setInstanceProductArtwork(id, upsertProductArtworkVariant(productArtwork, cutout));
  design().setArtworkBox('photo', { width: 10, height: 10 });
  expect(chosen()).toMatchObject({
    imageUri: 'cut',
    translateX: 30,
    productArtwork: { originUri: 'photo', box: { width: 2000, height: 1000 } },
  });
  expect(design().instancesBySide.back[0]!.productArtwork.box?.width).toBe(2000);
});

test('what does not change stays the same object', () => {
  design().setOriginalProductArtwork('a');
  const { instancesBySide } = design();
  design().selectInstance(null);
  design().setPatternSelected(false);
  design().removeInstance('gone');
  expect(design().instancesBySide.back).toBe(instancesBySide.back);
  design().addProductArtworkLayer('b');
  expect(design().instancesBySide.back).toBe(instancesBySide.back);
});

test('undo and redo move the selected picture, and a new step ends what was taken back', () => {
  design().addProductArtworkLayer('a');
  for (const x of [1, 2, 3]) {
    at(x);
    design().pushHistory();
  }
  design().undo();
  design().undo();
  design().undo();
  expect(chosen()?.translateX).toBe(1);
  design().redo();
  expect(chosen()?.translateX).toBe(2);
  design().toggleFlipX();
  expect(design()).toMatchObject({ _historyIndex: 2, flipX: true });
  design().redo();
  design().undo();
  expect(chosen()).toMatchObject({ translateX: 2, flipX: false });
});

test('a side comes back as it was left, with its topmost picture selected', () => {
  design().setOriginalProductArtwork('a');
  design().addProductArtworkLayer('b');
  at(4);
  design().pushHistory();
  design().selectInstance(design().instancesBySide.front[0]!.id);
  design().setActiveSide('back');
  expect(design()).toMatchObject({ _history: [], patternTransform: { translateX: 0 } });
  design().setActiveSide('front');
  expect(chosen()).toMatchObject({ imageUri: 'b', translateX: 4 });
  expect(design()).toMatchObject({ _historyIndex: 0, patternTransform: { translateX: 4 } });
});

test('a combo without the side shown turns to its first side', () => {
  design().setSelectedCombo('back', ['back']);
  expect(design().activeSide).toBe('back');
  design().setSelectedCombo('none', []);
  expect(design().activeSide).toBe('back');
});

test('pictures come along to another product, and find their old places on the way back', () => {
  design().setSideProductArtwork('a');
  at(1);
  design().addProductArtworkLayer('b');
  at(2);
  design().pushHistory();
  design().setSelectedProductColors(['navy']);
  design().setProductTitle('Cat tee');
  const places = () => design().instancesBySide.front.map(({ translateX }) => translateX);
  const ids = () => design().instancesBySide.front.map(({ id }) => id);
  const before = ids();

  design().switchProductTemplate('hoodie');
  expect([pictures('front'), places()]).toEqual([
    ['a', 'b'],
    [0, 0],
  ]);
  expect(ids()).not.toEqual(before);
  expect(design()).toMatchObject({
    _history: [],
    selectedProductColors: [],
    productTitle: '',
    _canvasLayout: null,
  });

  design().switchProductTemplate('tshirt');
  expect([ids(), places()]).toEqual([before, [1, 2]]);
  expect(design()).toMatchObject({
    _historyIndex: 0,
    selectedProductColors: ['navy'],
    productTitle: 'Cat tee',
  });

  design().switchProductTemplate('hoodie');
  design().addProductArtworkLayer('a');
  design().switchProductTemplate('tshirt');
  expect(places()).toEqual([1, 2, 0]);
  expect(design()._history).toEqual([]);
});

test('a picture made over in the same shape finds its old place, in another it begins anew', () => {
  const makeOver = (uri: string, width: number, height: number) => {
    const { id, productArtwork } = chosen()!;
    const variant = { id: 'style', kind: 'style', uri } as const;
    design().setInstanceProductArtwork(id, upsertProductArtworkVariant(productArtwork, variant));
    design().setDrawnSize(id, { width, height });
  };
  design().setSideProductArtwork('photo');
  design().setArtworkBox('photo', { width: 3000, height: 4000 });
  at(7);
  design().switchProductTemplate('hoodie');
  makeOver('tall', 767, 1024);
  design().switchProductTemplate('tshirt');
  expect(chosen()).toMatchObject({ imageUri: 'tall', translateX: 7 });

  design().switchProductTemplate('hoodie');
  makeOver('wide', 1024, 767);
  design().switchProductTemplate('tshirt');
  expect(chosen()).toMatchObject({ imageUri: 'wide', translateX: 0, scale: 1 });

  // The untouched copy above it stays where it is.
  design().addProductArtworkLayer('photo');
  design().setArtworkBox('photo', { width: 3000, height: 4000 });
  at(9);
  design().switchProductTemplate('hoodie');
  design().selectInstance(design().instancesBySide.front[0]!.id);
  makeOver('tall', 767, 1024);
  design().switchProductTemplate('tshirt');
  expect(chosen()).toMatchObject({ imageUri: 'photo', translateX: 9 });
});

test('everything on a side follows when its photo lies on the canvas in another way', () => {
  const layout = { scaleRatio: 0.5, offsetX: 10, offsetY: 8 };
  design().setCanvasLayout(layout, 'front.jpg');
  design().setOriginalProductArtwork('a');
  at(110);
  design().pushHistory();
  design().setCanvasLayout({ scaleRatio: 0.25, offsetX: 0, offsetY: 8 }, 'front.jpg');
  expect(chosen()).toMatchObject({ translateX: 50, scale: 0.25 });
  expect(design()).toMatchObject({
    patternTransform: { translateX: 50, scale: 0.25 },
    _history: [{ translateX: 50, scale: 0.25 }],
  });
  expect(design().instancesBySide.back[0]).toMatchObject({ translateX: 0, scale: 1 });
  // The photo of another colour may have more pixels for the same shirt.
  design().setCanvasLayout({ scaleRatio: 0.1, offsetX: 0, offsetY: 8 }, 'navy.jpg');
  expect(chosen()).toMatchObject({ translateX: 50, scale: 0.25 });
});

test('an update waits while there are edits that no draft holds', () => {
  expect(isRestartHeld()).toBe(false);
  design().addProductArtworkLayer('a');
  expect(isRestartHeld()).toBe(true);
  design().reset();
  expect(isRestartHeld()).toBe(false);
});

test('an artwork without variants of its own is its source', () => {
  design().setSideProductArtwork('a');
  design().replaceSelectedProductArtwork('b', 'asset');
  expect(chosen()).toMatchObject({
    imageUri: 'b',
    productArtwork: createProductArtwork('b', 'asset'),
  });
});
