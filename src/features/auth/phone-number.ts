/** Phone numbers are mainland ones throughout, so the country code is always 86. */
const MOBILE_NUMBER = /^1[3-9]\d{9}$/;

const grouped = (digits: string) =>
  `${digits.slice(0, 3)} ${digits.slice(3, 7)} ${digits.slice(7)}`;

/** Groups a mobile number for reading; any other text stays as it is. */
export const formatPhone = (phone: string) => (MOBILE_NUMBER.test(phone) ? grouped(phone) : phone);

export function formatPhoneWithCode(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return `+86 ${digits.length === 11 ? grouped(digits) : digits}`;
}

/** The form in which the authentication server takes a number. */
export function toE164(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return digits.startsWith('86') ? `+${digits}` : `+86${digits}`;
}
