import { handOverWork } from '@/data/unfinished-work';
import { initI18n } from '@/lib/i18n/i18n';
import { queryClient } from '@/lib/query-client';
import { storage } from '@/lib/storage';
import {
  cacheFolder,
  deleteFile,
  documentFolder,
  fileExists,
  readFile,
  writeFile,
} from '@/platform/files';

import { seededRandom } from '../../../../backend/art/random';
import { beginCreationRun } from '../creation-run';
import { productIdentity } from '../design-signatures';
import { type SaveOptions, useDesignStore } from '../design-store';
import { activeDraftName, discardEdits, keepEdits, openDesign } from '../open-design';
import { designKeys } from '../templates/queries';
import { type ProductTemplate, productTemplateSchema } from '../templates/schema';
import { saveBytesToFile } from '../temporary-files';
import {
  deleteDraft,
  getDraftList,
  loadDraft,
  MAX_DRAFTS,
  renameDraft,
  saveDraft,
} from './draft-storage';

const design = () => useDesignStore.getState();
const area = (x: number, width: number) => ({
  printAreaOriginalX: x,
  printAreaOriginalY: 250,
  printAreaOriginalWidth: width,
  printAreaOriginalHeight: width * 1.25,
});
const template: ProductTemplate = productTemplateSchema.parse({
  slug: 'tshirt',
  canvasConfig: { defaultPrintAreas: { front: area(300, 400), back: area(600, 800) } },
});
const PHONE = { scaleRatio: 0.4, offsetX: 20, offsetY: 8 };
const size = { width: 1000, height: 1000 };

beforeAll(initI18n);

let clock = Date.UTC(2026, 0, 1);
beforeEach(() => {
  jest.spyOn(Date, 'now').mockImplementation(() => (clock += 1000));
  queryClient.setQueryData(designKeys.template('tshirt'), template);
  storage.clearAll();
  design().reset();
});

const picture = (name: string) => {
  const uri = `${cacheFolder}picked/${name}`;
  writeFile(uri, name);
  return uri;
};
const content = async (uri: string) => Buffer.from(await readFile(uri)).toString();

/** A picture on each side; the back has never been shown. */
function designTwoSides(uri = picture('cat.png')) {
  design().setOriginalProductArtwork(uri, 'asset');
  design().setStep('editor');
  design().setArtworkBox(uri, size);
  design().setCanvasLayout(PHONE, 'front.jpg');
  design().updatePatternTransform({ translateX: 180, translateY: 158, scale: 0.08, rotation: 30 });
  design().setProductTitle('Cat');
  design().setSelectedProductColors(['navy']);
}

test('a design comes back from its draft in the same place on another screen', () => {
  designTwoSides();
  design().addProductArtworkLayer(picture('moon.png'));
  const identity = () =>
    productIdentity(design(), template, { printComboKey: 'both', surfaces: ['front', 'back'] });
  const id = design().saveDraft('My cat');
  const before = identity();
  design().reset();

  expect(design().restoreFromDraft(id)).toBe(true);
  expect(design()).toMatchObject({
    _activeDraftName: 'My cat',
    productTitle: 'Cat',
    selectedProductColors: ['navy'],
    _isDirty: false,
    _history: [],
  });
  design().setCanvasLayout({ scaleRatio: 0.8, offsetX: 0, offsetY: 8 }, 'front.jpg');
  design().settleSide('front');
  design().settleSide('back');
  const [cat, moon] = design().instancesBySide.front;
  expect(cat).toMatchObject({
    translateX: expect.closeTo(320),
    translateY: expect.closeTo(308),
    scale: expect.closeTo(0.16),
    rotation: 30,
  });
  // Its size was unknown, so it still waits for its first place.
  expect(moon).toMatchObject({ translateX: 0, scale: 1 });
  expect(design().instancesBySide.back[0]!.scale).toBeCloseTo(0.8 * 0.72 * 0.8);
  expect(design()._pendingDraftRestore).toBeNull();
  expect(identity()).toBe(before);
});

test('a side that was not looked at keeps its place through a second save', () => {
  designTwoSides();
  design().setActiveSide('back');
  design().setCanvasLayout({ scaleRatio: 0.2, offsetX: 20, offsetY: 8 }, 'back.jpg');
  design().updatePatternTransform({ translateX: 160, translateY: 90, scale: 0.02 });
  design().setActiveSide('front');
  const id = design().saveDraft('Two sides');
  const backOf = (draftId: string) =>
    loadDraft(draftId)!.instancesBySide!.back[0]!.normalizedTransform;
  const before = backOf(id);
  expect(before.relX).toBeCloseTo((160 - 20 - 600 * 0.2) / 160);

  design().restoreFromDraft(id);
  design().setCanvasLayout(PHONE, 'front.jpg');
  expect(design().saveDraft('Two sides')).toBe(id);
  expect(backOf(id).relX).toBeCloseTo(before.relX);
  expect(backOf(id).relScale).toBeCloseTo(before.relScale);
});

test('a picture that was taken away does not come back', () => {
  designTwoSides();
  for (const { id } of Object.values(design().instancesBySide).flat()) design().removeInstance(id);
  const id = design().saveDraft('Empty');
  design().reset();

  expect(design().restoreFromDraft(id)).toBe(true);
  expect(design().instancesBySide).toEqual({ front: [], back: [] });
});

test('later pictures do not get the ids of a draft', () => {
  designTwoSides();
  const id = design().saveDraft('Later');
  const key = `drafts:data:${id}`;
  storage.set(key, storage.getString(key)!.replaceAll(/"inst-\d+"/g, '"inst-900"'));
  design().restoreFromDraft(id);
  design().addProductArtworkLayer('a');
  expect(design().selectedInstanceId).toBe('inst-901');
});

test('without the measures of the product nothing is stored', () => {
  design().setStep('editor');
  design().addProductArtworkLayer('a');
  expect(design().saveDraft('Early')).toBe('');
  expect(getDraftList()).toEqual([]);
  expect(design()._isDirty).toBe(true);
});

test('a draft keeps its pictures when the temporary ones are gone, each of them once', async () => {
  const cat = picture('cat.png');
  designTwoSides(cat);
  const id = design().saveDraft('Cat');
  const cut = picture('cut.png');
  const { id: instanceId, productArtwork } = design().instancesBySide.front[0]!;
  const variant = { id: 'cutout:subject', kind: 'subject-cutout', uri: cut } as const;
  design().setInstanceProductArtwork(instanceId, {
    ...productArtwork,
    selectedVariantId: variant.id,
    variants: [...productArtwork.variants, variant],
  });
  expect(design().saveDraft('Cat')).toBe(id);
  deleteFile(`${cacheFolder}picked`);

  const { front, back } = loadDraft(id)!.instancesBySide!;
  expect(await content(front[0]!.imageUri)).toBe('cut.png');
  expect(await content(front[0]!.productArtwork!.sourceUri)).toBe('cat.png');
  expect(back[0]!.imageUri).toBe(front[0]!.productArtwork!.sourceUri);
  expect(front[0]!.productArtwork!.originUri).toBe(cat);

  // After a move of the app's folder, stored addresses lead nowhere.
  const key = `drafts:data:${id}`;
  storage.set(key, storage.getString(key)!.replaceAll(documentFolder, 'file:///old/place/'));
  expect(await content(loadDraft(id)!.instancesBySide!.front[0]!.imageUri)).toBe('cut.png');
});

test('a design that finds no room on the phone does not count as saved', () => {
  designTwoSides();
  design().pushHistory();
  // A file in the place of the folder, so that nothing can be copied into it.
  deleteFile(`${documentFolder}drafts`);
  writeFile(`${documentFolder}drafts`, '');
  expect(keepEdits()).toBe(false);
  expect([getDraftList(), design()._isDirty]).toEqual([[], true]);
  deleteFile(`${documentFolder}drafts`);
  expect(keepEdits()).toBe(true);
});

test('on a full phone drafts can be deleted, which makes room for new names', () => {
  const save = (options?: SaveOptions) => {
    design().reset();
    designTwoSides();
    return design().saveDraft('Cat', options);
  };
  const [first, second] = [save(), save()];
  save({ isProvisional: true });
  const size = () =>
    storage.getAllKeys().reduce((sum, key) => sum + storage.getString(key)!.length, 0);
  const [room, { set }] = [size(), storage];
  // What an entry holds stays until the new one is written.
  const full = jest.spyOn(storage, 'set').mockImplementation((key, value) => {
    if (size() + String(value).length > room) throw new Error('No space left');
    set(key, value);
  });
  expect(() => renameDraft(first, 'Tiger')).toThrow('No space left');
  const next = `draft_${clock + 1000}`;
  const meta = { name: 'Next', category: 'tshirt', thumbnailUri: '', isAutomatic: true };
  expect(() => saveDraft(loadDraft(first)!, meta)).toThrow('No space left');
  expect(fileExists(`${documentFolder}drafts/${next}`)).toBe(false);
  discardEdits();
  renameDraft(first, 'Tiger');
  deleteDraft(second);
  expect(getDraftList()).toMatchObject([{ id: first, name: 'Tiger' }]);
  full.mockRestore();
});

test.each([
  ['a picture for an empty side', () => design().setSideProductArtwork(picture('dog.png'))],
  ['a step back', () => design().undo()],
  ['a title', () => design().setProductTitle('For Mum')],
  ['a colour', () => design().toggleProductColor('navy')],
])('%s is an edit that the draft lacks', (_case, change) => {
  designTwoSides();
  design().pushHistory();
  design().updatePatternTransform({ rotation: 90 });
  design().pushHistory();
  design().saveDraft('Cat');
  expect(design()._isDirty).toBe(false);
  change();
  expect(design()._isDirty).toBe(true);
});

test('the eleventh draft takes the place of the one saved least recently', () => {
  const ids = Array.from({ length: MAX_DRAFTS + 1 }, (_, index) => {
    design().reset();
    design().setOriginalImage(picture(`${index}.png`));
    return design().saveDraft(`Draft ${index}`);
  });
  renameDraft(ids[1]!, 'Renamed');
  const list = getDraftList();
  expect(list.map(({ id }) => id)).toEqual(ids.slice(1).reverse());
  expect(list.at(-1)!.name).toBe('Renamed');
  expect(fileExists(`${documentFolder}drafts/${ids[0]}`)).toBe(false);
  deleteDraft(ids[1]!);
  expect([getDraftList().length, loadDraft(ids[1]!)]).toEqual([MAX_DRAFTS - 1, null]);
});

test('drafts that the user has saved or named outlast those that the app makes by itself', () => {
  const save = (name: string, isAutomatic: boolean) => {
    design().reset();
    design().setOriginalImage(picture(`${name}.png`));
    return design().saveDraft(name, { isAutomatic });
  };
  const older = save('Older', false);
  storage.set('drafts:index', storage.getString('drafts:index')!.replace(/,"isAutomatic":\w+/, ''));
  save('By hand', false);
  // To make a product of it saves it once more.
  design().saveDraft('By hand', { isAutomatic: true });
  renameDraft(save('Product', true), 'Named');
  for (let number = 0; number <= MAX_DRAFTS; number += 1) save(`Product ${number}`, true);
  const names = getDraftList().map(({ name }) => name);
  expect(names).toHaveLength(MAX_DRAFTS);
  expect(names.slice(-4)).toEqual(['Product 4', 'Named', 'By hand', 'Older']);
  expect(loadDraft(older)).not.toBeNull();
});

test('people who share a phone keep their drafts, and see none of the others', () => {
  const save = (name: string) => {
    design().reset();
    design().setOriginalImage(picture(`${name}.png`));
    return design().saveDraft(name);
  };
  const names = () => getDraftList().map((entry) => entry.name);
  save('Guest');
  handOverWork('linxi');
  save('Moon');
  design().reset();
  designTwoSides();
  design().addProductArtworkLayer('a');
  handOverWork('akin');
  expect(design().instancesBySide).toEqual({ front: [], back: [] });
  expect(names()).toEqual(['Guest']);
  for (let number = 0; number < MAX_DRAFTS; number += 1) save(`Sun ${number}`);
  expect(names()).not.toContain('Guest');
  handOverWork('linxi');
  expect(names()).toEqual([expect.stringMatching(/^Draft|^草稿/), 'Moon']);
  handOverWork(null);
  expect(names()).toEqual([]);
});

test('a damaged entry costs that draft and not the list', () => {
  design().setOriginalImage(picture('cat.png'));
  const id = design().saveDraft('Whole');
  const [whole] = getDraftList();
  storage.set('drafts:index', JSON.stringify([{ id: 7 }, null, whole]));
  expect(getDraftList()).toEqual([whole]);
  storage.set(`drafts:data:${id}`, '{"selectedCategory":');
  const before = design();
  expect(design().restoreFromDraft(id)).toBe(false);
  expect(design()).toBe(before);
  storage.set('drafts:index', '{half');
  expect(getDraftList()).toEqual([]);
});

test('another design begins only after the open one is kept', async () => {
  designTwoSides();
  design().pushHistory();
  const capture = saveBytesToFile(new Uint8Array([1]), '../mockup_a/b.jpg');
  expect(capture).toBe(`${cacheFolder}quick-design/.._mockup_a_b.jpg`);
  const number = design()._designNumber;
  expect(await openDesign(() => design().switchProductTemplate('hoodie'))).toBe(true);
  expect(getDraftList()).toHaveLength(1);
  expect(design()._designNumber).toBeGreaterThan(number);
  expect(design().instancesBySide.front).toEqual([]);
  expect(fileExists(capture)).toBe(false);
  expect(await openDesign(() => design().restoreFromDraft('gone'))).toBe(false);
});

test('a product that is being made keeps its pictures while another design begins', () => {
  const capture = saveBytesToFile(new Uint8Array([1]), 'mockup.jpg');
  const endRun = beginCreationRun({ userId: 'linxi', designNumber: design()._designNumber });
  design().reset();
  expect(fileExists(capture)).toBe(true);
  endRun?.();
  expect(fileExists(capture)).toBe(false);
});

test.each([
  ['Cat', null],
  ['My cat', 'My cat'],
])('a draft called %s is called %s on the product after Cat', (name, next) => {
  designTwoSides();
  design().saveDraft(name);
  design().switchProductTemplate('mug');
  expect(activeDraftName()).toBe(next);
  design().switchProductTemplate('tshirt');
  expect(activeDraftName()).toBe(name);
});

test('whatever was done to a design, its draft brings it back', () => {
  const hoodie = productTemplateSchema.parse({
    slug: 'hoodie',
    canvasConfig: { defaultPrintAreas: { front: area(320, 360), back: area(300, 400) } },
  });
  queryClient.setQueryData(designKeys.template('hoodie'), hoodie);
  const random = seededRandom('drafts');
  const show = () => {
    const { selectedCategory, activeSide } = design();
    design().setCanvasLayout(PHONE, `${selectedCategory}-${activeSide}.jpg`);
    design().settleSide('front');
    design().settleSide('back');
  };
  const places = () =>
    (['front', 'back'] as const).map((side) =>
      design().instancesBySide[side].map((instance) => ({
        id: instance.id,
        x: Math.round(instance.translateX * 100),
        y: Math.round(instance.translateY * 100),
        scale: Math.round(instance.scale * 1e5),
        flips: [instance.flipX, instance.flipY, instance.rotation],
      })),
    );
  const add = () => {
    const uri = picture(`${random.whole(1, 5)}.png`);
    design().addProductArtworkLayer(uri);
    design().setArtworkBox(uri, size);
  };
  const move = () => {
    const [translateX, translateY] = [random.between(0, 300), random.between(0, 300)];
    const change = { translateX, translateY, scale: random.between(0.02, 0.3) };
    if (design().selectedInstanceId) {
      design().updatePatternTransform({ ...change, rotation: random.whole(-179, 180) });
      design().pushHistory();
    }
  };
  const steps = [
    add,
    move,
    move,
    () => design().selectedInstanceId && design().toggleFlipX(),
    () => design().selectedInstanceId && design().undo(),
    () => design().setActiveSide(random.pick(['front', 'back'] as const)),
    () => design().switchProductTemplate(random.pick(['tshirt', 'hoodie'])),
    () => {
      const before = places();
      const id = design().saveDraft('Any');
      expect(id).not.toBe('');
      expect(places()).toEqual(before);
      design().reset();
      design().restoreFromDraft(id);
      show();
      expect(places()).toEqual(before);
    },
  ];
  design().setStep('editor');
  add();
  show();
  for (let count = 0; count < 250; count += 1) {
    random.pick(steps)();
    show();
  }
});
