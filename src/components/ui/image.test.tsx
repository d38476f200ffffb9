import { onlineManager } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { Image } from './image';

test('the next item of a cell hears of a picture that it shares with the last one', async () => {
  const onLoad = jest.fn();
  const cell = (item: string, url: string) => (
    <Image
      source={url}
      imageDelivery="source"
      recyclingKey={item}
      onLoad={onLoad}
      testID="picture"
    />
  );
  const { rerender } = await render(cell('first', 'https://example.com/koi.png'));
  const source = { url: 'https://example.com/koi.png', width: 8, height: 8 };
  await fireEvent(screen.getByTestId('picture'), 'load', { nativeEvent: { source } });
  expect(onLoad).toHaveBeenCalledTimes(1);

  await rerender(cell('second', 'https://example.com/koi.png'));
  expect(onLoad).toHaveBeenCalledTimes(2);
  await rerender(cell('third', 'https://example.com/sun.png'));
  expect(onLoad).toHaveBeenCalledTimes(2);
});

test('a picture that could not be loaded is loaded once the phone is back online', async () => {
  const fallback = <Text>No picture</Text>;
  const source = 'https://example.com/koi.png';
  await render(
    <Image fallback={fallback} imageDelivery="source" source={source} testID="picture" />,
  );
  await fireEvent(screen.getByTestId('picture'), 'error', { nativeEvent: { error: 'No network' } });
  expect(screen.getByText('No picture')).toBeOnTheScreen();
  await act(async () => {
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
  });
  expect(screen.getByTestId('picture')).toBeOnTheScreen();
});

test('the system blurs a picture, and the package does not', async () => {
  const onLoad = jest.fn();
  const source = 'https://example.com/koi.png';
  await render(
    <Image
      blurRadius={7}
      imageDelivery="source"
      onLoad={onLoad}
      source={source}
      testID="picture"
    />,
  );
  const picture = screen.getByTestId('picture');
  expect(picture.type).toBe('Image');
  // Whoever waits for the picture must hear of it, or loads it again.
  const loaded = { uri: source, width: 8, height: 8 };
  await fireEvent(picture, 'load', { nativeEvent: { source: loaded } });
  expect(onLoad).toHaveBeenCalledTimes(1);
});
