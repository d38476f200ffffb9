import { z } from 'zod';

import { i18n } from '@/lib/i18n/i18n';

export const PASSWORD_MIN = 8;
export const PASSWORD_MAX = 20;

const LETTER = /[a-z]/i;
const DIGIT = /\d/;
/** Everything else, letters of other scripts included. */
const SYMBOL = /[^a-z\d]/i;

const mixesKinds = (password: string) =>
  [LETTER, DIGIT, SYMBOL].filter((kind) => kind.test(password)).length >= 2;

export const isPasswordValid = (password: string) =>
  password.length >= PASSWORD_MIN && password.length <= PASSWORD_MAX && mixesKinds(password);

/** Built when a form opens, because its messages are in the language of that moment. */
export const passwordSchema = () =>
  z
    .string()
    .refine((password) => password.length >= PASSWORD_MIN, {
      error: i18n._('LQWKAt' /* Password must be at least {PASSWORD_MIN} characters */, {
        PASSWORD_MIN,
      }),
    })
    .refine((password) => password.length <= PASSWORD_MAX, {
      error: i18n._('ERZjO2' /* Password must be at most {PASSWORD_MAX} characters */, {
        PASSWORD_MAX,
      }),
    })
    .refine(mixesKinds, {
      error: i18n._('-mppCC' /* Password must contain at least 2 of: letters, digits, symbols */),
    });

export const createLoginSchema = () =>
  z.object({
    account: z
      .string()
      .trim()
      .min(1, { error: i18n._('vFLake' /* Enter your phone number or email */) }),
    password: passwordSchema(),
  });

/** Tells an account that is a phone number from one that is an e-mail address. */
export const isPhoneNumber = (account: string) => /^\+?\d{5,}$/.test(account.trim());
