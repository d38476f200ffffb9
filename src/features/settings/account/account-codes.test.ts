import { authClient } from '@/data/auth-client';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { resetPassword, sendResetCode } from './account-codes';

const app = runGallery();

test('an old account, whose number has no country code, gets its code too', async () => {
  const phone = app.people.named('laozhou').phoneNumber ?? '';
  expect(phone).toBe('13800138003');
  expect(await sendResetCode(phone)).toEqual({ success: true });
  const code = app.auth.codes.get(phone) ?? '';
  expect(await resetPassword(phone, 'wrong1', 'seals1958')).toMatchObject({ success: false });
  expect(await resetPassword(phone, code, 'seals1958')).toEqual({ success: true });
  const signIn = { email: 'laozhou@parvelo.test', password: 'seals1958' };
  expect((await authClient.signIn.email(signIn)).error).toBeNull();
});
