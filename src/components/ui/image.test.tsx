import { fireEvent, render, screen } from '@testing-library/react-native';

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
