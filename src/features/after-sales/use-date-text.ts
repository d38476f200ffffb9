import { useInLanguage } from '@/lib/i18n/use-in-language';

import { formatDate } from './labels';

/** Writes times as the current language does. */
export const useDateText = () =>
  useInLanguage((locale) => (time: string | null) => formatDate(time, locale));
