import { act, waitFor } from '@testing-library/react-native';

import { apiClient } from '@/lib/api-client';
import { queryClient } from '@/lib/query-client';

import { moveClock } from '../../../backend/core/clock';
import { runGallery } from '../../../tests/support/unit-gallery';
import { addAlipayAccount } from './api';
import { useAddAlipayAccount, useSubmitWithdrawal } from './mutations';
import { newestWithdrawals, payoutAccounts } from './queries';

const app = runGallery();

const LOST = { loseAnswer: true, hidesIn: 'GET /withdrawals' };

test('a withdrawal whose answer was lost is not made twice, though somebody else withdrew since', async () => {
  const account = (id: string) => [{ id, isDefault: true }];
  app.seed({
    identityCheck: { exempt: ['shuyao'] },
    payoutAccounts: { linxi: account('first'), shuyao: account('second') },
    earnings: { booked: { shuyao: [['BONUS', 100_00]] } },
  });
  const { result, unmount } = await app.mount(useSubmitWithdrawal);
  const submit = (payoutAccountId: string) =>
    act(async () => {
      const withdrawal = { amount: '20.00', payoutAccountId };
      return result.current.mutateAsync(withdrawal).catch(() => null);
    });

  await app.signInAs('linxi');
  app.switches.arm('POST /withdrawals', LOST);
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

test('who adds a note after a lost answer does not withdraw twice', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(useSubmitWithdrawal);
  const count = app.calls('POST /withdrawals').length;
  const withdrawal = { amount: '20.00', payoutAccountId: 'first' };
  app.switches.arm('POST /withdrawals', LOST);
  await act(() => expect(result.current.mutateAsync(withdrawal)).rejects.toThrow());
  const noted = await act(() => result.current.mutateAsync({ ...withdrawal, remark: 'Rent' }));
  expect(noted).toMatchObject({ isEarlier: true });
  expect(app.calls('POST /withdrawals')).toHaveLength(count + 1);
  await unmount();
});

test('nothing is withdrawn while nobody could look for it afterwards', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(useSubmitWithdrawal);
  const count = app.calls('POST /withdrawals').length;
  const submit = () => result.current.mutateAsync({ amount: '20.00', payoutAccountId: 'first' });
  app.switches.arm('GET /withdrawals', { status: 503 });
  app.switches.arm('POST /withdrawals', LOST);
  await act(() => expect(submit()).rejects.toMatchObject({ code: 'NOTHING_SENT' }));
  expect(app.calls('POST /withdrawals')).toHaveLength(count);
  await act(() => expect(submit()).rejects.toThrow());
  expect(await act(submit)).toMatchObject({ isEarlier: true });
  expect(app.calls('POST /withdrawals')).toHaveLength(count + 1);
  await unmount();
});

test('a withdrawal that was lost and then rejected is made again', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(useSubmitWithdrawal);
  const submit = () =>
    act(async () => {
      const withdrawal = { amount: '20.00', payoutAccountId: 'first' };
      return result.current.mutateAsync(withdrawal).catch(() => null);
    });
  app.seed({ withdrawals: { next: ['REJECTED'] } });
  app.switches.arm('POST /withdrawals', LOST);
  expect(await submit()).toBeNull();
  moveClock(5 * 60_000);
  const made = await submit();
  const { data } = (await apiClient.get(`/withdrawals/${made!.id}`)) as { data: object };
  expect(data).toMatchObject({ status: 'PENDING' });
  await unmount();
});

test.each(['COMPLETED', 'REJECTED'] as const)(
  'a withdrawal that is %s before the app can look for it is made once, and is a new one',
  async (outcome) => {
    await app.signInAs('linxi');
    const { result, unmount } = await app.mount(useSubmitWithdrawal);
    const count = app.calls('POST /withdrawals').length;
    await queryClient.fetchQuery(newestWithdrawals);
    app.seed({ withdrawals: { next: [outcome] } });
    app.switches.arm('POST /withdrawals', { loseAnswer: true });
    const showList = app.hold('GET /withdrawals');
    const submission = result.current.mutateAsync({ amount: '21.00', payoutAccountId: 'first' });
    await waitFor(() => expect(app.calls('GET /withdrawals').at(-1)?.status).toBeUndefined());
    moveClock(5 * 60_000);
    await showList();
    expect(await submission).toMatchObject({ hasArrived: false });
    expect(app.calls('POST /withdrawals')).toHaveLength(count + 1);
    await unmount();
  },
);

test('an account that was not added is not taken for one that came from another phone', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(useAddAlipayAccount);
  await queryClient.fetchQuery(payoutAccounts);
  await addAlipayAccount({ alipayLogonId: 'other@example.com', holderName: '林溪' });
  app.switches.arm('POST /payout-accounts', { status: 500 });
  const account = { alipayLogonId: 'xi@example.com', holderName: '林溪' };
  await act(() => expect(result.current.mutateAsync(account)).rejects.toThrow());
  await unmount();
});
