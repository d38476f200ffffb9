/*
 * Renders a text through useAge under faked timers and checks that it follows the clock and then
 * the language, though nobody gives the component new props.
 */
import { I18nProvider } from '@lingui/react';
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { formatTimeAgo } from '../dates';
import { changeLocale, i18n } from './i18n';
import { useAge } from './use-age';

const Age = ({ since }: { since: number }) => <Text>{useAge(() => formatTimeAgo(since))}</Text>;

afterEach(() => jest.useRealTimers());

test('an age goes on while it is on screen, also in another language', async () => {
  jest.useFakeTimers();
  changeLocale('en');
  await render(<Age since={Date.now()} />, {
    wrapper: ({ children }) => <I18nProvider i18n={i18n}>{children}</I18nProvider>,
  });
  expect(screen.getByText('Just now')).toBeTruthy();
  // Faked timers move Date.now() along with the interval, so each tick finds another minute number
  // and the text is read again.
  await act(() => jest.advanceTimersByTime(5 * 60_000));
  expect(screen.getByText('5 minutes ago')).toBeTruthy();
  await act(() => changeLocale('zh-Hans'));
  expect(screen.getByText('5分钟前')).toBeTruthy();
});
