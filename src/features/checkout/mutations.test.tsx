import { act, waitFor } from '@testing-library/react-native';

import { fetchAddresses } from '@/features/address/api';
import { apiClient } from '@/lib/api-client';

import { seededRandom } from '../../../backend/art/random';
import { runGallery } from '../../../tests/support/unit-gallery';
import { fetchCheckoutPreview } from './api';
import { useCreateOrder } from './mutations';
import { buildCheckoutPreviewInput, buildCreateOrderInput } from './schema';

const app = runGallery();

type Order = { id: string; totalAmount: number };
const fetchOrders = async () =>
  ((await apiClient.get('/orders', { params: { limit: '100' } })) as { data: Order[] }).data;

const SKU = 'koi-tee-white-m';
const FATES = [{ loseAnswer: true }, { loseAnswer: true }, { status: 503 }, { status: 429 }, null];

test('however often somebody has to press, a purchase is one order at a price they saw', async () => {
  await app.signInAs('linxi');
  const { result } = await app.mount(useCreateOrder);
  const [address] = await fetchAddresses();
  const random = seededRandom('orders');
  const known = new Set((await fetchOrders()).map(({ id }) => id));

  for (let purchase = 1; purchase <= 12; purchase += 1) {
    const input = buildCheckoutPreviewInput({
      items: [{ skuId: SKU, quantity: purchase }],
      addressId: address!.id,
      couponSelection: { kind: 'auto' },
    });
    const seen: number[] = [];
    let orderId: string | undefined;
    while (!orderId) {
      const { preview } = await fetchCheckoutPreview(input);
      seen.push(preview.total);
      if (random.chance(0.3)) app.seed({ checkout: { prices: { [SKU]: random.whole(60, 140) } } });
      const fate = random.pick(FATES);
      if (fate) app.switches.arm('POST /orders', fate);
      const body = buildCreateOrderInput(input, preview.pricingFingerprint);
      await act(async () => {
        orderId = await result.current.mutateAsync(body).then(
          (order) => order.orderId,
          () => undefined,
        );
      });
    }
    const added = (await fetchOrders()).filter(({ id }) => !known.has(id));
    expect(added.map(({ id }) => id)).toEqual([orderId]);
    expect(seen).toContain(added[0]!.totalAmount);
    known.add(orderId);
  }
}, 60_000);

test.each([
  ['the app ends', async () => {}],
  [
    'somebody else signs in',
    async (goOn: () => Promise<unknown>) => {
      await app.signInAs('shuyao');
      await goOn();
      await app.signInAs('linxi');
    },
  ],
])(
  'an order whose answer was lost is found, though %s while it is asked about',
  async (_case, meanwhile) => {
    await app.signInAs('linxi');
    const { result } = await app.mount(useCreateOrder);
    const [address] = await fetchAddresses();
    const known = (await fetchOrders()).map(({ id }) => id);
    const input = buildCheckoutPreviewInput({
      items: [{ skuId: SKU, quantity: 1 }],
      addressId: address!.id,
      couponSelection: { kind: 'none' },
    });
    const order = async () => {
      const { preview } = await fetchCheckoutPreview(input);
      return result.current.mutateAsync(buildCreateOrderInput(input, preview.pricingFingerprint));
    };
    app.switches.arm('POST /orders', { loseAnswer: true, times: 2 });
    await act(() => expect(order()).rejects.toThrow());

    const answer = app.hold('GET /orders/:id');
    const asked = app.calls('GET /orders/:id').length;
    const unseen = order().catch(() => null);
    await waitFor(() => expect(app.calls('GET /orders/:id')).toHaveLength(asked + 1));
    await act(() => meanwhile(() => answer().then(() => unseen)));
    const { orderId } = await act(order);
    const added = (await fetchOrders()).filter(({ id }) => !known.includes(id));
    expect(added).toMatchObject([{ id: orderId }]);
  },
);
