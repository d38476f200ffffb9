import { createAddressBooks } from '../address/address-book';
import { USUAL_ADDRESS } from '../address/first-addresses';
import { seededRandom } from '../art/random';
import { createCoupons } from '../checkout/coupons';
import { goodsOf, priceCheckout } from '../checkout/pricing';
import type { Toolkit } from '../core/feature';
import { createGallery } from '../gallery/store';
import { takeFlashPieces } from '../product/discounts';
import { createShop, type ShopProduct } from '../product/shop';
import { createNotices } from './notices';
import { CARRIERS } from './shipments';
import {
  createOrderStore,
  isSold,
  type OrderStatus,
  PAY_WINDOW_MS,
  sentTo,
  type StoredOrder,
} from './store';

/** An order as a test writes it: everything that it leaves out is as usual. */
export type SampleOrder = Omit<Partial<StoredOrder>, 'status' | 'items'> & {
  /** Also one that the app does not know. */
  status?: OrderStatus | (string & {});
  minutesAgo?: number;
  /** Each line is of the shop, by the id of the product or of its variant, or at random. */
  lines?: { productId?: string; skuId?: string; quantity?: number }[];
  /** The code that the buyer entered. */
  couponCode?: string;
};

const MINUTE = 60_000;
const HOUR = 60;
const DAY = 24 * HOUR;

/** Adds orders to somebody's, at the prices of the shop, as `toolkit.shared(createSamples)`. */
export function createSamples({ people, shared }: Toolkit) {
  const store = shared(createOrderStore);
  const shop = shared(createShop);
  const coupons = shared(createCoupons);
  const books = shared(createAddressBooks);
  const random = seededRandom('orders');

  function chooseSku(productId?: string): string {
    // Who bought earlier did not do so in a sale of today.
    const isLikely = ({ status, images, flashSale }: ShopProduct) =>
      status === 'LISTED' && images[0] && !flashSale;
    const product = productId ? shop.find(productId) : random.pick(shop.all().filter(isLikely));
    return random.pick(product.skus).id;
  }

  return function add(username: string, sample: SampleOrder): StoredOrder {
    const { status = 'PENDING', minutesAgo = 0, lines = [{}], couponCode, ...fields } = sample;
    const { id: buyerId } = people.named(username);
    const home = books.bookOf(buyerId).find(({ isDefault }) => isDefault) ?? USUAL_ADDRESS;
    const items = lines.map(({ productId, skuId = chooseSku(productId), quantity = 1 }) => ({
      skuId,
      quantity,
    }));
    const wish = couponCode ? { couponCode } : { noCoupon: true as const };
    const buyer = { id: buyerId, province: home.province };
    const priced = priceCheckout(shop, coupons, { items, ...wish }, buyer);
    const createdAt = Date.now() - minutesAgo * MINUTE;
    const isPaid = !['PENDING', 'CLOSED'].includes(status);
    const paidAt = isPaid ? createdAt + 2 * MINUTE : null;
    const shippedAt = createdAt + 3 * DAY * MINUTE;
    const number = 3_108_846_000 + store.all().length * 7919;
    const order = store.add({
      ...sentTo(home),
      ...goodsOf(priced),
      buyerId,
      status: status as OrderStatus,
      createdAt,
      payUntil: createdAt + PAY_WINDOW_MS,
      paidAt,
      payments:
        paidAt && priced.total
          ? [
              {
                id: `paid-${number}`,
                method: 'alipay',
                amount: priced.total,
                paidAt,
                transactionId: `42${number}`,
              },
            ]
          : [],
      ...(HAVE_LEFT.includes(status) && {
        shipment: {
          number: `YQ${number}`,
          carrier: CARRIERS[number % 2]!,
          shippedAt,
          courier: '陈师傅',
          courierPhone: '13900139002',
          ...(status !== 'SHIPPED' && { receivedAt: shippedAt + 2 * DAY * MINUTE }),
        },
      }),
      ...fields,
    });
    if (isSold(order)) takeFlashPieces(priced.lines);
    return order;
  };
}

/** Money goes back for what arrived with a fault. */
const HAVE_LEFT = ['SHIPPED', 'RECEIVED', 'PARTIAL_REFUNDED', 'REFUNDED'];

/** What linxi has bought: one order of each kind that the screens tell apart, and older ones. */
const ORDERS: SampleOrder[] = [
  {
    minutesAgo: 4,
    lines: [{ productId: 'koi-tee', quantity: 2 }, { productId: 'hills-hoodie' }],
    couponCode: 'INK10',
  },
  { status: 'PAID', minutesAgo: 3 * HOUR },
  {
    status: 'PAID',
    minutesAgo: 5 * HOUR,
    lines: [{ productId: 'ginger-tee' }],
    couponCode: 'GIFT',
  },
  { status: 'PROCESSING', minutesAgo: 1.4 * DAY, lines: [{ quantity: 12 }] },
  { status: 'SHIPPED', minutesAgo: 4.6 * DAY, lines: [{}, {}] },
  { status: 'SHIPPED', minutesAgo: 3.15 * DAY },
  { status: 'RECEIVED', minutesAgo: 12 * DAY },
  { status: 'CLOSED', minutesAgo: 13 * DAY },
  { status: 'PARTIAL_REFUNDED', minutesAgo: 20 * DAY, lines: [{ quantity: 3 }] },
  { status: 'REFUNDED', minutesAgo: 31 * DAY },
  { status: 'RECEIVED', minutesAgo: 40 * DAY },
  { status: 'RECEIVED', minutesAgo: 70 * DAY, couponCode: 'INK10', isOld: true },
];

/** What others bought of one product of linxi lately, in which sizes. */
const SALES: [buyer: string, size: string, quantity: number, SampleOrder][] = [
  ['mika', 's', 1, { status: 'PROCESSING', minutesAgo: 7 * HOUR }],
  ['aju', 'l', 2, { status: 'SHIPPED', minutesAgo: 4 * DAY }],
  ['bantang', '2xl', 3, { status: 'RECEIVED', minutesAgo: 9 * DAY }],
  ['qiudaoyu', '2xl', 1, { status: 'RECEIVED', minutesAgo: 16 * DAY }],
  ['kenji', 'xl', 1, { status: 'REFUNDED', minutesAgo: 22 * DAY }],
  ['shanyue', 'm', 2, { status: 'RECEIVED', minutesAgo: 38 * DAY }],
];

export function addFirstOrders(toolkit: Toolkit): void {
  const add = toolkit.shared(createSamples);
  const tell = toolkit.shared(createNotices);
  for (const sample of ORDERS) {
    const order = add('linxi', sample);
    const { status, paidAt, shipment } = order;
    // Of money that went back, its request tells.
    if (!paidAt || status === 'REFUNDED') continue;
    toolkit.at(shipment?.shippedAt ?? paidAt, () => tell(order));
  }
  for (let month = 3; month < 26; month += 1) {
    add('linxi', { status: 'RECEIVED', minutesAgo: (month * 31 + (month % 5)) * DAY });
  }
  for (const [buyer, size, quantity, sample] of SALES) {
    add(buyer, { ...sample, lines: [{ skuId: `linxi-tee-moss-${size}`, quantity }] });
  }
  addEarlierSales(toolkit, add);
}

/** In days. */
const LATELY = 45;

/** Whoever can sign in finds an order for each piece that they ever sold. */
function addEarlierSales({ people, shared }: Toolkit, add: ReturnType<typeof createSamples>): void {
  const { crowd, followers } = shared(createGallery);
  const random = seededRandom('sales');
  const theirs = shared(createShop)
    .all()
    .filter(({ ownerId, status }) => status === 'LISTED' && people.canSignIn(ownerId));
  for (const { id: productId, ownerId, listedAt } of theirs) {
    // The more people follow somebody, the sooner the next one buys.
    const pause = 2000 / followers(ownerId).length;
    let days = (Date.now() - (listedAt ?? 0)) / (DAY * MINUTE);
    while ((days -= pause * random.between(0.3, 1.7)) > LATELY) {
      const lines = [{ productId, quantity: random.pick([1, 1, 1, 2, 3]) }];
      add(random.pick(crowd).username, { status: 'RECEIVED', minutesAgo: days * DAY, lines });
    }
  }
}
