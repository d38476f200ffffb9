const LENGTH = 11;

/** The digits of a mainland number, without the country code that pasted numbers bring along. */
export const readPhoneDigits = (text: string): string =>
  text
    .replace(/[^\d+＋]/g, '')
    .replace(/^(?:[+＋]|00)86|^86(?=1\d{10}$)/, '')
    .replace(/\D/g, '')
    .slice(0, LENGTH);

/** In groups of three, four and four. */
export const formatPhoneDigits = (digits: string): string =>
  [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ');
