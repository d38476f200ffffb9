import { act, waitFor } from '@testing-library/react-native';

import { joinPages } from '@/lib/joined-pages';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useBalanceRecords, useEarningDetail, useEarningList, useWallet } from './queries';

const app = runGallery();

test('money is read as the server tells it, page by page', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(
    () => ({
      wallet: useWallet(),
      earnings: useEarningList({ pageSize: 1 }),
      ledger: useBalanceRecords(),
      sameLedger: useBalanceRecords({ recordType: undefined }),
      nothing: useEarningDetail(''),
    }),
    ({ wallet, earnings, ledger }) => Boolean(wallet.data && earnings.data && ledger.data),
  );
  expect(result.current.wallet.data?.withdrawableBalance).toMatch(/^-?\d+\.\d\d$/);
  expect(app.calls('GET /balance-records')).toHaveLength(1);
  expect(result.current.nothing.fetchStatus).toBe('idle');

  const shown = () => joinPages(result.current.earnings.data?.pages, (page) => page.items).length;
  expect(shown()).toBe(1);
  await act(async () => void result.current.earnings.fetchNextPage());
  await waitFor(() => expect(shown()).toBe(2));
  expect(app.calls('GET /earnings').map(({ path }) => path.split('?')[1])).toEqual([
    'page=1&pageSize=1',
    'page=2&pageSize=1',
  ]);
  await unmount();
});
