import { i18n } from '@lingui/core';
import { compileMessage, type CompiledMessage } from '@lingui/message-utils/compileMessage';
import { getLocales, type Locale } from 'expo-localization';

import { setPageLanguage } from '@/platform/page-language';

import { DEFAULT_LOCALE } from '../config';
import { getLogger } from '../logger';
import { keepIfPossible, storage } from '../storage';
import './plural-rules';

export { i18n };

/** In the order in which the language settings list them. */
export const SUPPORTED_LOCALES = ['zh-Hans', 'zh-Hant', 'en'] as const;
export type SupportedLocale = (typeof SUPPORTED_LOCALES)[number];

const STORAGE_KEY = 'user-locale';

const logger = getLogger('I18N');

// An import would load all three; this way only the languages in use take up time and memory.
/* eslint-disable @typescript-eslint/no-require-imports */
const CATALOGUES: Record<SupportedLocale, () => { messages: Record<string, string> }> = {
  'zh-Hans': () => require('./catalogues/zh-hans'),
  'zh-Hant': () => require('./catalogues/zh-hant'),
  en: () => require('./catalogues/en'),
};
/* eslint-enable @typescript-eslint/no-require-imports */

/** Call once, before the first render. */
export function initI18n(): void {
  const { locale, source } = chooseLocale(storage.getString(STORAGE_KEY), DEFAULT_LOCALE);
  logger.info('Initializing i18n', { locale, source });
  activate(locale);
}

/** Every open screen shows the new language at once, and so does the next launch. */
export function changeLocale(locale: SupportedLocale): void {
  logger.info('Changing locale', { from: getLocale(), to: locale });
  keepIfPossible(STORAGE_KEY, locale);
  activate(locale);
}

export function getLocale(): SupportedLocale {
  return i18n.locale as SupportedLocale;
}

export function chooseLocale(
  stored: string | undefined,
  configured: string,
  readDeviceLocales: () => Locale[] = getLocales,
): { locale: SupportedLocale; source: 'user' | 'environment' | 'device' } {
  if (!isSupported(configured) && configured !== 'device') {
    logger.warn('Ignoring unsupported default locale', { configuredLocale: configured });
  }
  if (isSupported(stored)) return { locale: stored, source: 'user' };
  if (isSupported(configured)) return { locale: configured, source: 'environment' };
  return { locale: closestLocale(readDeviceLocales()[0]), source: 'device' };
}

function isSupported(locale: string | undefined): locale is SupportedLocale {
  return SUPPORTED_LOCALES.some((supported) => supported === locale);
}

function closestLocale(device: Locale | undefined): SupportedLocale {
  if (device?.languageCode === 'en') return 'en';
  if (device?.languageCode !== 'zh') return 'zh-Hans';
  if (device.languageScriptCode === 'Hant') return 'zh-Hant';
  if (device.languageScriptCode === 'Hans') return 'zh-Hans';
  // The region of the language, not the one in the phone's settings.
  return ['TW', 'HK', 'MO'].includes(device.languageRegionCode ?? '') ? 'zh-Hant' : 'zh-Hans';
}

function activate(locale: SupportedLocale): void {
  i18n.loadAndActivate({ locale, messages: CATALOGUES[locale]().messages });
  setPageLanguage(locale);
}

const compiled = new Map<string, CompiledMessage>();
let isMissing = false;

// A text that no catalogue has was written by the server, and braces in it are only braces.
i18n.on('missing', () => {
  isMissing = true;
});

// Texts are resolved in every render: most are done as they stand, the rest are parsed once.
i18n.setMessagesCompiler((text) => {
  const isPlain = isMissing || !text.includes('{');
  isMissing = false;
  // The runtime takes a finished text as well, though its type does not say so.
  if (isPlain) return text as unknown as CompiledMessage;
  let message = compiled.get(text);
  if (!message) {
    message = compileNames(text) ?? compileMessage(text);
    compiled.set(text, message);
  }
  return message;
});

/** A text with nothing but names in braces, "{count} works", does not need the whole parser. */
function compileNames(text: string): CompiledMessage | null {
  const parts = text.split(/\{(\w+)\}/);
  const isName = (index: number) => index % 2 === 1;
  if (parts.some((part, index) => !isName(index) && /[{}']/.test(part))) return null;
  return parts.map((part, index) => (isName(index) ? [part] : part));
}
