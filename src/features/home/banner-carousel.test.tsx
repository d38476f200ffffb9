/*
 * Checks that the carousel recovers from a drag whose end is never reported. The test starts a
 * drag, covers and uncovers the banner, and reads the row's position from the calls to `scrollTo`.
 */
import 'react-native-gesture-handler/jestSetup';

import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, ScrollView } from 'react-native';

import { DataProviders } from '../../../tests/support/data-providers';
import { BannerCarousel } from './banner-carousel';

// Films need a phone. Here are only pictures.
jest.mock('expo-video', () => ({}));

/**
 * Two items make four slides, sun, koi, sun, koi, where the outer two are copies.
 */
const items = ['koi', 'sun'].map((id) => ({ id, mediaType: 'image' }));
const draw = (isActive: boolean) => <BannerCarousel isActive={isActive} isReady items={items} />;

test('a back gesture that takes the finger away does not keep the banner between two pictures', async () => {
  jest.useFakeTimers();
  const { rerender } = await render(draw(true), { wrapper: DataProviders });
  const move = jest.spyOn(ScrollView.prototype, 'scrollTo').mockClear();
  // Android tells the beginning of the drag and, with a cancelled touch, nothing else.
  await fireEvent(screen.getByTestId('home-banner-carousel'), 'scrollBeginDrag');
  // Both renders are needed: the recovery runs when `isActive` turns true again.
  await rerender(draw(false));
  await rerender(draw(true));
  const { width } = Dimensions.get('window');
  // Slide 1 is the first real item, so the offset is one width.
  expect(move.mock.lastCall).toEqual([{ x: width, animated: false }]);
  // One full picture interval later the row must move on by itself, which a drag still counted as
  // running would prevent.
  await act(() => jest.advanceTimersByTimeAsync(4000));
  expect(move.mock.lastCall).toEqual([{ x: 2 * width, animated: true }]);
});
