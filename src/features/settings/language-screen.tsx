import { useLingui } from '@lingui/react';
import { useQueryClient } from '@tanstack/react-query';
import { TranslateIcon } from 'phosphor-react-native/src/icons/Translate';
import { Fragment, useState } from 'react';
import { View } from 'react-native';

import { ChoiceRow } from '@/components/ui/choice-row';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { changeLocale, getLocale, SUPPORTED_LOCALES, type SupportedLocale } from '@/lib/i18n/i18n';

import { SETTINGS_CARD, SettingsPage } from './settings-page';

/** The same in every language, so that people find their own. */
const LABELS: Record<SupportedLocale, [name: string, inAnother: string]> = {
  'zh-Hans': ['简体中文', 'Simplified Chinese'],
  'zh-Hant': ['繁體中文', 'Traditional Chinese'],
  en: ['English', '英语'],
};

export function LanguageScreen() {
  const { _ } = useLingui();
  const queryClient = useQueryClient();
  const [selected, setSelected] = useState(getLocale);
  const choose = (locale: SupportedLocale) => {
    if (locale === selected) return;
    setSelected(locale);
    changeLocale(locale);
    // The server answers in the language of the app, too.
    void queryClient.invalidateQueries();
  };
  return (
    <SettingsPage title={_('bJIN8W' /* Language */)}>
      <View className={SETTINGS_CARD} role="radiogroup">
        {SUPPORTED_LOCALES.map((locale, index) => (
          <Fragment key={locale}>
            {index > 0 && (
              <View className="ml-12 h-px bg-border" testID="language-setting-divider" />
            )}
            <ChoiceRow
              className={cn(locale === selected && 'bg-surface-selected-brand')}
              description={LABELS[locale][1]}
              label={LABELS[locale][0]}
              leading={<Icon as={TranslateIcon} size={20} weight="regular" />}
              mark="tick"
              onPress={() => choose(locale)}
              selected={locale === selected}
            />
          </Fragment>
        ))}
      </View>
    </SettingsPage>
  );
}
