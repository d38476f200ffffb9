import { fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../tests/support/render-screen';
import { Tile } from './rail-tiles';

test('a double tap adds one picture, also when the rail moves or draws slowly', async () => {
  const clock = jest.spyOn(performance, 'now').mockReturnValue(0);
  const frame = jest.spyOn(globalThis, 'requestAnimationFrame').mockReturnValue(0);
  const add = jest.fn();
  const tile = (name: string) => (
    <Tile key={name} label={name} onPress={() => add(name)}>
      {null}
    </Tile>
  );
  await renderScreen(<>{['koi', 'sun'].map(tile)}</>);
  const tapAt = async (time: number, name: string, pageX: number) => {
    clock.mockReturnValue(time);
    const place = { nativeEvent: { pageX, pageY: 700 } };
    await fireEvent.press(screen.getByRole('button', { name }), place);
  };
  const drawAt = (time: number) => {
    clock.mockReturnValue(time);
    frame.mock.calls.splice(0).forEach(([draw]) => draw(time));
  };

  await tapAt(1000, 'koi', 100);
  await tapAt(1600, 'koi', 105);
  drawAt(1700);
  await tapAt(1800, 'sun', 100);
  expect(add.mock.calls).toEqual([['koi']]);

  await tapAt(1900, 'sun', 200);
  drawAt(1950);
  await tapAt(2500, 'sun', 200);
  expect(add.mock.calls).toEqual([['koi'], ['sun'], ['sun']]);
  frame.mockRestore();
  clock.mockRestore();
});
