/*
 * Runs the guard inside a real router with three bare screens, so that pushing and going back
 * raise the navigation events it listens to. Before each test the design store is reset, a picture
 * is opened and the workbench is pushed on top of the index.
 */
import { act, render } from '@testing-library/react-native';
import { ExpoRoot, router, Stack } from 'expo-router';
import { getMockContext } from 'expo-router/testing-library';

import { useDesignStore } from '@/features/quick-design/design-store';
import { getDraftList } from '@/features/quick-design/drafts/draft-storage';
import { openDesign } from '@/features/quick-design/open-design';
import { initI18n } from '@/lib/i18n/i18n';
import { currentPathname } from '@/navigation/top-screen';

import { useDesignGuard } from './use-design-guard';

function Workbench() {
  useDesignGuard(() => {});
  return null;
}
const screens = getMockContext({
  _layout: () => <Stack />,
  index: () => null,
  workbench: Workbench,
  product: () => null,
});
const go = (path: string) => act(async () => router.push(path));
const back = () => act(async () => router.back());

const design = () => useDesignStore.getState();
const openPicture = () =>
  act(() => openDesign(() => design().setOriginalImage('https://pictures.invalid/a.jpg')));
const change = () => act(async () => design().pushHistory());

beforeAll(initI18n);
beforeEach(async () => {
  design().reset();
  await render(<ExpoRoot context={screens} location="/" />);
  await openPicture();
  await go('/workbench');
});

test('another design takes the place of one that is covered', async () => {
  await change();
  await go('/product');
  await openPicture();
  await go('/workbench');
  // The stack is now index, product, workbench: the first workbench was taken out when the second
  // design began under the product screen. Two steps back therefore reach the index.
  expect(getDraftList()).toHaveLength(1);
  await back();
  expect(currentPathname()).toBe('/product');
  await back();
  expect(currentPathname()).toBe('/');
});

test('a design that cannot be stored keeps its screen', async () => {
  // The canvas has not measured the product yet.
  await act(async () => design().setStep('editor'));
  await change();
  // `keepEdits` cannot store the design, so the guard cancels the removal and waits for the user's
  // consent. Nobody answers here, so both the screen and the unsaved edits must remain.
  await back();
  expect(currentPathname()).toBe('/workbench');
  expect(design()._isDirty).toBe(true);
});
