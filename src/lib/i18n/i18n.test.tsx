import { I18nProvider, useLingui } from '@lingui/react';
import { act, render, screen } from '@testing-library/react-native';
import { memo } from 'react';
import { Text } from 'react-native';

import { formatCount } from '../format-count';
import { storage } from '../storage';
import { changeLocale, chooseLocale, getLocale, i18n, initI18n } from './i18n';
import { PluralRules } from './plural-rules';
import { useInLanguage } from './use-in-language';

// An unsupported default is told in the log, which is not what these tests look at.
beforeAll(() => jest.spyOn(console, 'warn').mockReturnValue());

function device(languageCode: string, script: string | null, region: string | null) {
  const locale = {
    languageCode,
    languageScriptCode: script,
    languageRegionCode: region,
    regionCode: 'US',
  };
  return () => [locale as never];
}

test.each([
  ['en', 'zh-Hans', 'en', 'user'],
  ['fr', 'zh-Hans', 'zh-Hans', 'environment'],
  ['zh-hans', 'en', 'en', 'environment'],
  ['', 'zh-Hans', 'zh-Hans', 'environment'],
  [undefined, 'fr', 'zh-Hant', 'device'],
])('stored %s with default %s starts in %s', (stored, configured, locale, source) => {
  const chosen = chooseLocale(stored, configured, device('zh', 'Hant', 'CN'));
  expect(chosen).toEqual({ locale, source });
});

test.each([
  ['zh', 'Hant', 'CN', 'zh-Hant'],
  ['zh', 'Hans', 'HK', 'zh-Hans'],
  ['zh', null, 'MO', 'zh-Hant'],
  ['zh', null, 'SG', 'zh-Hans'],
  ['en', null, 'GB', 'en'],
  ['ja', null, 'JP', 'zh-Hans'],
])('a device in %s-%s-%s gets %s', (language, script, region, locale) => {
  jest.mocked(console.warn).mockClear();
  const read = device(language, script, region);
  expect(chooseLocale(undefined, 'device', read)).toEqual({ locale, source: 'device' });
  expect(console.warn).not.toHaveBeenCalled();
});

function Title() {
  const { _ } = useLingui();
  const likes = useInLanguage(() => formatCount(12_000));
  return (
    <>
      <Text>{_('-T8gXn' /* Save failed */)}</Text>
      <Text>{likes}</Text>
    </>
  );
}

test('a changed language shows on every open screen at once and at the next start', async () => {
  initI18n();
  const OneScreen = memo(Title);
  await render(
    <I18nProvider i18n={i18n}>
      <OneScreen />
      <OneScreen />
    </I18nProvider>,
  );
  for (const text of ['保存失败', '1.2万']) expect(screen.getAllByText(text)).toHaveLength(2);
  await act(async () => changeLocale('en'));
  for (const text of ['Save failed', '12K']) expect(screen.getAllByText(text)).toHaveLength(2);
  await act(async () => initI18n());
  expect(getLocale()).toBe('en');
  storage.remove('user-locale');
});

test('a full phone cannot keep the new language, but shows it', () => {
  const set = jest.spyOn(storage, 'set').mockImplementation(() => {
    throw new Error('No space left');
  });
  changeLocale('zh-Hant');
  set.mockRestore();
  expect(getLocale()).toBe('zh-Hant');
});

test('values are filled in, and a text from the server is shown as it was written', () => {
  changeLocale('en');
  expect(i18n._('CK5gZE', { hours: 5 })).toBe('5 hours ago');
  expect(i18n._('CK5gZE', { hours: 1 })).toBe('1 hour ago');
  const message = "Write {name}, not '{title";
  expect(i18n._({ id: message, message })).toBe(message);
  expect(i18n._('absent')).toBe('absent');
  expect(i18n._('CK5gZE', { hours: 6 })).toBe('6 hours ago');
});

test('our plural rules agree with the platform', () => {
  const counts = Array.from({ length: 125 }, (_, count) => count);
  for (const locale of ['en', 'zh-Hant']) {
    for (const type of ['cardinal', 'ordinal'] as const) {
      const [own, platform] = [PluralRules, Intl.PluralRules].map((Rules) => {
        const rules = new Rules([locale], { type });
        return counts.map((count) => rules.select(count));
      });
      expect(own).toEqual(platform);
    }
  }
});
