/** Only a browser wants to know which language a page speaks. */
export const setPageLanguage = (_locale: string) => {};
