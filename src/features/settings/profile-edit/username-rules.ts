import { i18n } from '@/lib/i18n/i18n';

export const LONGEST_USERNAME = 15;

export const USERNAME_PATTERN = /^[A-Za-z0-9_]{6,15}$/;

type UsernameFault = 'format' | 'no-letter';

export function validateUsernameFormat(username: string): UsernameFault | null {
  if (!USERNAME_PATTERN.test(username)) return 'format';
  return /[A-Za-z]/.test(username) ? null : 'no-letter';
}

export function getUsernameErrorMessage(fault: UsernameFault | null): string | null {
  switch (fault) {
    case 'format':
      return i18n._('O9Se10' /* Use 6 to 15 letters, digits or underscores */);
    case 'no-letter':
      return i18n._('bF08R6' /* Include at least one letter */);
    default:
      return null;
  }
}
