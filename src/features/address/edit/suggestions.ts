const MOST = 6;

/** The server's numbers may have separators and the country code. */
export const readSuggestedPhone = (phone: string): string =>
  phone.replace(/\D/g, '').replace(/^86(?=\d{11}$)/, '');

/** What goes on from the typed text, or everything as long as there is none. */
export const suggest = (texts: string[], typed: string): string[] =>
  texts
    .filter((text) => text !== typed.trim() && text.toLowerCase().includes(typed.toLowerCase()))
    .slice(0, MOST);

/** The user's number, if there is no doubt which it is. */
export function onlyPhone(phones: string[]): string | null {
  const [first, ...others] = new Set(phones.filter((phone) => phone.length === 11));
  return first && others.length === 0 ? first : null;
}
