/*
 * Checks that a screen with gliding pages holds back its removal until they rest or a time limit
 * passes. The tests drive a small router with fake timers and send the pager's scroll states by
 * hand. Each starts on orders, opened over profile and the home tab, with its pages already
 * settling.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ExpoRoot, router, Stack, Tabs, useLocalSearchParams } from 'expo-router';
import { getMockContext } from 'expo-router/testing-library';
import { View } from 'react-native';

import { currentPathname } from '@/navigation/top-screen';

import { PageView } from './page-view';

const Pages = ({ of }: { of: string }) => (
  <PageView testID={of}>
    <View key="all" />
  </PageView>
);
const screens = getMockContext({
  _layout: () => <Stack />,
  '(tabs)/_layout': () => <Tabs />,
  '(tabs)/index': () => <Pages of="home" />,
  profile: () => null,
  orders: function Orders() {
    // The parameter takes the pages away while their screen stays, so no idle event can come any
    // more.
    return useLocalSearchParams().failed ? null : <Pages of="orders" />;
  },
});
const go = (path: string) => act(async () => router.push(path));
const back = () => act(async () => router.back());
const pagesAre = (pageScrollState: 'settling' | 'idle', of = 'orders') =>
  fireEvent(screen.getByTestId(of), 'pageScrollStateChanged', { nativeEvent: { pageScrollState } });
/**
 * As long as PageView's limit for a glide, so a waiting removal goes ahead by its timer.
 */
const moment = () => act(async () => jest.advanceTimersByTime(400));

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
  ['no longer than a moment', moment],
  [
    'no longer, though the pages themselves go first',
    async () => {
      await act(async () => router.setParams({ failed: 'yes' }));
      await moment();
    },
  ],
])('a screen whose pages glide stays %s', async (_case, wait) => {
  await back();
  // In a hurry, people press it twice.
  await back();
  // Both presses were held back. The second replaces the first's waiting removal, so only one
  // screen closes later.
  expect(currentPathname()).toBe('/orders');
  await wait();
  expect(currentPathname()).toBe('/profile');
  // The timer still fires after an idle event has closed the screen; it must not close profile as
  // well.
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
  // Orders no longer has the focus when its timer fires, so its removal is dropped rather than
  // closing the new profile.
  await act(async () => jest.runAllTimers());
  expect(currentPathname()).toBe('/profile');
  await back();
  expect(currentPathname()).toBe('/orders');
});

test('a tab whose pages glide gives way once they rest', async () => {
  // Orders is still settling, so this waits until the idle event on the next line lets it reach
  // home.
  await act(async () => router.dismissAll());
  await pagesAre('idle');
  await pagesAre('settling', 'home');
  await act(async () => router.replace('/profile'));
  expect(currentPathname()).toBe('/');
  await pagesAre('idle', 'home');
  expect(currentPathname()).toBe('/profile');
});
