import { act } from '@testing-library/react-native';

import { fetchAddresses } from '@/features/address/api';
import { useCreateAddress } from '@/features/address/mutations';
import { useAddresses } from '@/features/address/queries';
import { fetchCart } from '@/features/cart/api';
import { useAddToCart } from '@/features/cart/mutations';
import { useCart } from '@/features/cart/queries';
import { useSubmitWithdrawal } from '@/features/earnings/mutations';
import { newestWithdrawals, useWithdrawalList } from '@/features/earnings/queries';
import { pause } from '@/lib/pause';

import { seededRandom } from '../../backend/art/random';
import { runGallery } from '../../tests/support/unit-gallery';

const app = runGallery();

const ADDRESS = {
  receiverName: 'Lin Xi',
  receiverPhone: '13800138000',
  province: '浙江省',
  city: '杭州市',
  district: '西湖区',
  street: null,
  label: null,
  isDefault: false,
};

/** One screen on which something is made, and another that shows all of it. */
const useMaking = () => ({
  '/cart/items': useAddToCart(),
  '/addresses': useCreateAddress(),
  '/withdrawals': useSubmitWithdrawal(),
});
const useShown = () => ({
  cart: useCart().data?.items,
  addresses: useAddresses().data,
  withdrawals: useWithdrawalList().data?.pages.flatMap(({ items }) => items),
});

type Wish = { route: keyof ReturnType<typeof useMaking>; input: object; things: string[] };
const WISHES: Wish[] = [
  ...[['koi-tee-white-m'], ['koi-tee-white-m', 'koi-tee-white-m'], ['koi-tee-white-l']].map(
    (things) => ({
      route: '/cart/items' as const,
      input: { skuId: things[0], quantity: things.length },
      things,
    }),
  ),
  ...['Lake Road 1', 'Lake Road 2'].map((detailAddress) => ({
    route: '/addresses' as const,
    input: { ...ADDRESS, detailAddress },
    things: [detailAddress],
  })),
  ...['10.00', '11.00'].map((amount) => ({
    route: '/withdrawals' as const,
    input: { amount, payoutAccountId: 'first' },
    things: [amount],
  })),
];

const thingsIn = ({ cart = [], addresses = [], withdrawals = [] }: ReturnType<typeof useShown>) =>
  [
    ...cart.flatMap(({ skuId, quantity }) => Array<string>(quantity).fill(skuId)),
    ...addresses.map(({ detailAddress }) => detailAddress),
    ...withdrawals.map(({ amount }) => amount),
  ].sort();
const fetchThings = async () =>
  thingsIn({
    cart: (await fetchCart()).items,
    addresses: await fetchAddresses(),
    withdrawals: (await newestWithdrawals.queryFn()).items,
  });

const FATES = [
  {},
  { delay: 60 },
  { status: 409 },
  { status: 503 },
  { status: 500, acts: true },
  { loseAnswer: true },
  { loseAnswer: true, delay: 60 },
];

const PEOPLE = ['linxi', 'shuyao'];

test.each(['one', 'two', 'three'])(
  'whatever becomes of the calls, two people who share a phone get what they want, once (%s)',
  async (seed) => {
    const random = seededRandom(seed);
    app.seed({
      earnings: {
        booked: {
          shuyao: [
            ['INCOME', 50_000],
            ['SETTLEMENT', 50_000],
          ],
        },
      },
      identityCheck: { exempt: PEOPLE },
      payoutAccounts: { linxi: [{ id: 'first' }], shuyao: [{ id: 'first' }] },
    });
    const screens = [await app.mount(useMaking), await app.mount(useMaking)];
    const list = await app.mount(useShown);

    const wanted: Record<string, string[]> = {};
    const open: Record<string, Wish[]> = {};
    for (const person of PEOPLE) {
      await act(() => app.signInAs(person));
      wanted[person] = await fetchThings();
      open[person] = Array.from({ length: 6 }, () => random.pick(WISHES));
      wanted[person].push(...open[person].flatMap(({ things }) => things));
    }

    let viewer = 'shuyao';
    while (Object.values(open).some(({ length }) => length > 0)) {
      const wishes = open[viewer]!;
      const press = async (wish: Wish, index: number) => {
        const look = wish.route.replace('/items', '');
        const hidesIn = random.chance(0.2) ? `GET ${look}` : undefined;
        app.switches.arm(`POST ${wish.route}`, { ...random.pick(FATES), hidesIn });
        const write = screens[index]!.result.current[wish.route];
        await write.mutateAsync(wish.input as never).then(
          () => wishes.splice(wishes.indexOf(wish), 1),
          () => {},
        );
      };
      await act(async () => {
        const presses = random.shuffled(wishes).slice(0, 2).map(press);
        if (presses.length === 0 || random.chance(0.2)) {
          await pause(random.whole(0, 40));
          viewer = viewer === 'shuyao' ? 'linxi' : 'shuyao';
          await app.signInAs(viewer);
        }
        await Promise.all(presses);
      });
      await app.settled();
    }

    for (const person of PEOPLE) {
      await act(() => app.signInAs(person));
      await app.settled();
      const things = await fetchThings();
      expect([person, things]).toEqual([person, wanted[person]!.sort()]);
      expect(thingsIn(list.result.current)).toEqual(things);
    }
    for (const { unmount } of [...screens, list]) await unmount();
  },
);
