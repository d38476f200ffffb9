import { authClient } from '@/data/auth-client';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { resetPassword, sendResetCode } from './account-codes';

const app = runGallery();

test('a code that is entered once more after a lost answer explains itself', async () => {
  const phone = app.people.named('laozhou').phoneNumber ?? '';
  expect(await sendResetCode(phone)).toEqual({ success: true });
  const code = app.auth.codes.get(phone) ?? '';
  expect(await resetPassword(phone, 'wrong1', 'seals1958')).toMatchObject({ success: false });
  app.switches.arm('POST /auth/phone-number/reset-password', { loseAnswer: true });
  await expect(resetPassword(phone, code, 'seals1958')).rejects.toThrow();
  expect(await resetPassword(phone, code, 'seals1958')).toEqual({
    success: false,
    error: '验证码已失效，密码可能已经改好了',
  });
  const signIn = { email: 'laozhou@parvelo.test', password: 'seals1958' };
  expect((await authClient.signIn.email(signIn)).error).toBeNull();
});
