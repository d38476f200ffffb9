/** Hides the middle of a number of 11 digits, however it is written; any other stays as it is. */
export function maskPhone(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return digits.length === 11 ? `${digits.slice(0, 3)}****${digits.slice(7)}` : phone;
}
