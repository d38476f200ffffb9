import { useLingui } from '@lingui/react';

/**
 * What a plain function reads in the current language: `useInLanguage(() => formatCount(likes))`.
 * Called directly in a component, its result would be remembered through a change of language.
 */
export function useInLanguage<Result>(read: (locale: string) => Result): Result {
  const { locale } = useLingui().i18n;
  // Handed over so that another language is a reason to read again.
  return read(locale);
}
