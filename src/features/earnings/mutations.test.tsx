import { act } from '@testing-library/react-native';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useSubmitWithdrawal } from './mutations';

const app = runGallery();

test('a withdrawal whose answer was lost is not made twice, though somebody else withdrew since', async () => {
  const account = (id: string) => [{ id, isDefault: true }];
  app.seed({
    identityCheck: { exempt: ['shuyao'] },
    payoutAccounts: { linxi: account('first'), shuyao: account('second') },
  });
  const { result, unmount } = await app.mount(useSubmitWithdrawal);
  const submit = (payoutAccountId: string) =>
    act(async () => {
      const withdrawal = { amount: '20.00', payoutAccountId };
      return result.current.mutateAsync(withdrawal).catch(() => null);
    });

  await app.signInAs('linxi');
  app.switches.arm('POST /withdrawals', { loseAnswer: true });
  expect(await submit('first')).toBeNull();
  await app.signInAs('shuyao');
  const other = await submit('second');
  await app.signInAs('linxi');
  const repeated = await submit('first');
  const next = await submit('first');
  const ids = [repeated, other, next].map((answer) => Number(answer?.id.split('-')[1]));
  // They are numbered as they are made.
  expect(ids).toEqual([ids[0], ids[0]! + 1, ids[0]! + 2]);
  await unmount();
});
