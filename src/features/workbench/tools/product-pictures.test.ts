import { useDesignStore } from '@/features/quick-design/design-store';

import { picturesOfDesign } from './product-pictures';

const design = () => useDesignStore.getState();

/** What a tool notes when its work on the lower of two pictures begins. */
function begin() {
  design().reset();
  design().setSideProductArtwork('photo');
  const id = design().selectedInstanceId!;
  design().addProductArtworkLayer('other');
  const findTarget = picturesOfDesign(design()._designNumber);
  return { id, find: () => findTarget(id, 'photo') };
}

test('a late cut-out goes to the picture that it was made from, on whichever side', () => {
  const { id, find } = begin();
  design().setActiveSide('back');
  find()!.addResult({
    taskId: '1',
    template: {
      ...{ id: 'ink', kind: 'STYLE_REF', name: 'Ink', prompt: '', thumbnail: { uri: '' } },
      ...{ defaultRatio: '1:1', source: 'recommended' },
    },
    kind: 'style',
    uri: 'made',
    resultUrl: 'https://pictures.invalid/made.jpg',
    inputUri: 'photo',
  });
  expect([find()!.imageFor('cutout'), find()!.imageFor('style')]).toEqual(['photo', 'made']);
  design().setProductRender('white', 'file');
  find()!.rememberAsset('photo', 'asset');
  expect(find()!.assetIdOf('photo')).toBe('asset');
  expect(design().productRenderUrls).toEqual({ white: 'file' });
  find()!.addCutout({ mode: 'stamp', uri: 'cut', inputUri: 'photo' });
  expect(design().instancesBySide.front).toMatchObject([
    { id, imageUri: 'cut', productArtwork: { sourceUri: 'photo' } },
    { imageUri: 'other' },
  ]);
});

test('a cut-out also finds its picture on another product, and keeps its place on the first', () => {
  const { id, find } = begin();
  design().updateInstance(id, { translateX: 40, scale: 2 });
  // The same picture lies on the back, too, and has nothing to do with it.
  design().setActiveSide('back');
  design().setSideProductArtwork('photo');
  design().switchProductTemplate('mug');
  find()!.addCutout({ mode: 'subject', uri: 'cut', inputUri: 'photo' });
  const pictures = () => design().instancesBySide;
  expect(pictures().front).toMatchObject([{ imageUri: 'cut' }, { imageUri: 'other' }]);
  expect(pictures().back).toMatchObject([{ imageUri: 'photo' }]);
  design().switchProductTemplate('tshirt');
  expect(pictures().front[0]).toMatchObject({ id, imageUri: 'cut', translateX: 40, scale: 2 });

  design().switchProductTemplate('mug');
  design().removeInstance(pictures().front[0]!.id);
  expect(find()).toBeNull();
});

test.each<[string, (id: string) => void]>([
  ['was removed', (id) => design().removeInstance(id)],
  [
    'gave way to another one',
    (id) => {
      design().selectInstance(id);
      design().replaceSelectedProductArtwork('new');
    },
  ],
  [
    'belongs to a design that was left, whose place has the same one again',
    () => {
      const { instancesBySide } = design();
      design().reset();
      useDesignStore.setState({ instancesBySide });
    },
  ],
])('there is no picture that %s', (_case, change) => {
  const { id, find } = begin();
  expect(find()).not.toBeNull();
  change(id);
  expect(find()).toBeNull();
});
