import { act, render, screen } from '@testing-library/react-native';
import { ExpoRoot, router } from 'expo-router';
import { inMemoryContext } from 'expo-router/build/testing-library/context-stubs';
import { Keyboard, Text } from 'react-native';

import { PageStack } from './page-stack';

test('the keyboard goes with the screen that it was open on', async () => {
  const routes = {
    _layout: () => <PageStack />,
    index: () => null,
    name: () => <Text>Name</Text>,
  };
  await render(<ExpoRoot context={inMemoryContext(routes)} location="/" />);
  await act(() => router.push('/name'));
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  await act(() => router.back());
  expect(screen.queryByText('Name')).toBeNull();
  expect(dismiss).toHaveBeenCalled();
});
