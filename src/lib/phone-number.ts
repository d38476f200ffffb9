/** Phone numbers are mainland ones throughout, so the country code is always 86. */
const LENGTH = 11;
const MOBILE_NUMBER = /^1[3-9]\d{9}$/;

/**
 * The digits of a number without its country code, which pasted and stored numbers bring along.
 * Whatever is too much for a number is cut off.
 */
export const readPhoneDigits = (text: string): string =>
  text
    .replace(/[^\d+＋]/g, '')
    .replace(/^(?:[+＋]|00)86|^86(?=1\d{10}$)/, '')
    .replace(/\D/g, '')
    .slice(0, LENGTH);

/** Whether a code can be sent there. Carriers add prefixes, so only the first digit counts. */
export const isCompletePhone = (digits: string) => /^1\d{10}$/.test(digits);

/** In groups of three, four and four, also while the number is still being typed. */
export const formatPhoneDigits = (digits: string): string =>
  [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ');

/** What a field for a number makes of what is typed or pasted. */
export const formatTypedPhone = (text: string) => formatPhoneDigits(readPhoneDigits(text));

/** Groups a mobile number for reading; any other text stays as it is. */
export const formatPhone = (phone: string) =>
  MOBILE_NUMBER.test(phone) ? formatPhoneDigits(phone) : phone;

export function formatPhoneWithCode(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return `+86 ${digits.length === LENGTH ? formatPhoneDigits(digits) : digits}`;
}

/** The form in which the authentication server takes a number. */
export function toE164(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return digits.startsWith('86') ? `+${digits}` : `+86${digits}`;
}
