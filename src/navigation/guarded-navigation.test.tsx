import { act, render } from '@testing-library/react-native';
import { ExpoRoot, router } from 'expo-router';
import { getMockContext } from 'expo-router/testing-library';
import { useEffect } from 'react';

import { type GuardedNavigation, useGuardedNavigation } from './guarded-navigation';
import { currentPathname } from './top-screen';

const buttons: Record<string, GuardedNavigation> = {};

function Button({ name }: { name: string }) {
  const navigation = useGuardedNavigation();
  useEffect(() => {
    buttons[name] = navigation;
  }, [name, navigation]);
  return null;
}

const screens = getMockContext({
  index: () => (
    <>
      <Button name="one" />
      <Button name="two" />
    </>
  ),
  a: () => null,
  b: () => null,
  c: () => null,
});

const press = (name: string, path: string) => act(async () => buttons[name]?.push(path));
const wait = (milliseconds: number) => act(async () => jest.advanceTimersByTime(milliseconds));

beforeEach(async () => {
  jest.useFakeTimers();
  await render(<ExpoRoot context={screens} location="/" />);
});
afterEach(() => jest.useRealTimers());

test('of quick taps only the first opens a screen, whatever the others lead to', async () => {
  await press('one', '/a');
  await wait(100);
  await press('one', '/b');
  await press('two', '/b');
  expect(currentPathname()).toBe('/a');
});

test('a button that has navigated waits longer than the others', async () => {
  await press('one', '/a');
  await wait(499);
  await press('one', '/b');
  await wait(1);
  await press('one', '/b');
  expect(currentPathname()).toBe('/a');
  await press('two', '/b');
  expect(currentPathname()).toBe('/b');
  await wait(2499);
  await press('one', '/c');
  expect(currentPathname()).toBe('/b');
  await wait(1);
  await press('one', '/c');
  expect(currentPathname()).toBe('/c');
});

test('back on its screen, a button works at once', async () => {
  await press('one', '/a');
  await act(async () => router.back());
  await press('one', '/b');
  expect(currentPathname()).toBe('/b');
});

test('a clock that is set back does not keep the buttons waiting', async () => {
  await press('one', '/a');
  jest.setSystemTime(Date.now() - 60_000);
  await wait(3000);
  await press('one', '/b');
  expect(currentPathname()).toBe('/b');
});
