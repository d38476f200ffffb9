import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ExpoRoot, router, Stack } from 'expo-router';
import { getMockContext } from 'expo-router/testing-library';
import { View } from 'react-native';

import { currentPathname } from '@/navigation/top-screen';

import { PageView } from './page-view';

const screens = getMockContext({
  _layout: () => <Stack />,
  index: () => null,
  profile: () => null,
  orders: () => (
    <PageView testID="pages">
      <View key="all" />
    </PageView>
  ),
});
const go = (path: string) => act(async () => router.push(path));
const back = () => act(async () => router.back());
const pagesAre = (pageScrollState: 'settling' | 'idle') =>
  fireEvent(screen.getByTestId('pages'), 'pageScrollStateChanged', {
    nativeEvent: { pageScrollState },
  });

beforeEach(async () => {
  jest.useFakeTimers();
  await render(<ExpoRoot context={screens} location="/" />);
  await go('/profile');
  await go('/orders');
  await pagesAre('settling');
});
afterEach(() => jest.useRealTimers());

test.each([
  ['until they rest', () => pagesAre('idle')],
  ['no longer than a moment', () => act(async () => jest.advanceTimersByTime(400))],
])('a screen whose pages glide stays %s', async (_case, wait) => {
  await back();
  // In a hurry, people press it twice.
  await back();
  expect(currentPathname()).toBe('/orders');
  await wait();
  expect(currentPathname()).toBe('/profile');
  await act(async () => jest.runAllTimers());
  expect(currentPathname()).toBe('/profile');
});

test('a screen whose pages rest closes at once', async () => {
  await pagesAre('idle');
  await back();
  expect(currentPathname()).toBe('/profile');
});

test('what opens while the pages come to rest stays open', async () => {
  await back();
  await go('/profile');
  await act(async () => jest.runAllTimers());
  expect(currentPathname()).toBe('/profile');
  await back();
  expect(currentPathname()).toBe('/orders');
});
