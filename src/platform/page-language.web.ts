/** Screen readers and fonts go by it, and a browser offers no translation. */
export const setPageLanguage: typeof import('./page-language').setPageLanguage = (locale) => {
  document.documentElement.lang = locale;
};
