import { seededRandom } from '../art/random';
import type { Toolkit } from '../core/feature';
import { bilingual } from '../core/wording';
import { createGallery } from '../gallery/store';
import { sellLines } from '../product/discounts';
import { createShop } from '../product/shop';
import { createNotices } from './notices';
import { CARRIERS } from './shipments';
import {
  createOrderStore,
  isSold,
  type OrderStatus,
  PAY_WINDOW_MS,
  type StoredOrder,
} from './store';

/** An order as a test writes it: everything that it leaves out is as usual. */
export type SampleOrder = Omit<Partial<StoredOrder>, 'status' | 'items'> & {
  /** Also one that the app does not know. */
  status?: OrderStatus | (string & {});
  minutesAgo?: number;
  /** Each line is a product of the shop, by its id or at random, and how many of it. */
  lines?: { productId?: string; quantity?: number; skuSpecsJson?: null }[];
};

const MINUTE = 60_000;
const HOUR = 60;
const DAY = 24 * HOUR;

const HOME = {
  receiver: '林溪',
  receiverPhone: '13800138000',
  detailAddress: '浙江省杭州市西湖区转塘街道狮峰路18号云栖小筑3幢402',
};

/** Adds orders to somebody's, as `toolkit.shared(createSamples)`. */
export function createSamples({ people, shared }: Toolkit) {
  const store = shared(createOrderStore);
  const shop = shared(createShop);
  const random = seededRandom('orders');

  function line({ productId, quantity = 1, ...fields }: NonNullable<SampleOrder['lines']>[number]) {
    const forSale = shop.all().filter(({ status, images }) => status === 'LISTED' && images[0]);
    const product = productId ? shop.find(productId) : random.pick(forSale);
    const sku = random.pick(product.skus);
    const flat = product.images.filter(({ type }) => type === 'FLAT');
    const image = flat.find(({ colour }) => colour === sku.colour) ?? product.images[0];
    return {
      product,
      item: {
        skuId: sku.id,
        productId: product.id,
        productName: product.title,
        productImage: image?.url ?? '',
        price: sku.price,
        quantity,
        category: product.categoryKey,
        skuSpecsJson: { color: sku.colour, size: sku.size, material: sku.material },
        ...fields,
      },
    };
  }

  return function add(username: string, sample: SampleOrder): StoredOrder {
    const { status = 'PENDING', minutesAgo = 0, lines = [{}], ...fields } = sample;
    const createdAt = Date.now() - minutesAgo * MINUTE;
    const made = lines.map(line);
    const items = made.map(({ item }) => item);
    const original = items.reduce((sum, { price, quantity }) => sum + price * quantity, 0);
    const discount = (fields.discounts ?? []).reduce((sum, { amount }) => sum + amount, 0);
    const total = fields.total ?? original - discount + (fields.shipping ?? 0);
    const isPaid = !['PENDING', 'CLOSED'].includes(status);
    const paidAt = isPaid ? createdAt + 2 * MINUTE : null;
    const hasLeft = ['SHIPPED', 'RECEIVED'].includes(status);
    const shippedAt = createdAt + 3 * DAY * MINUTE;
    const number = 3_108_846_000 + store.all().length * 7919;
    const order = store.add({
      ...HOME,
      buyerId: people.named(username).id,
      creatorIds: made.map(({ product }) => product.ownerId),
      status: status as OrderStatus,
      createdAt,
      payUntil: createdAt + PAY_WINDOW_MS,
      paidAt,
      items,
      original,
      total,
      payments: paidAt
        ? [
            {
              id: `paid-${number}`,
              method: 'alipay',
              amount: total,
              paidAt,
              transactionId: `42${number}`,
            },
          ]
        : [],
      ...(hasLeft && {
        shipment: {
          number: `YQ${number}`,
          carrier: CARRIERS[number % 2]!,
          shippedAt,
          courier: '陈师傅',
          courierPhone: '13900139002',
          ...(status === 'RECEIVED' && { receivedAt: shippedAt + 2 * DAY * MINUTE }),
        },
      }),
      ...fields,
    });
    if (isSold(order)) {
      sellLines(
        made.map(({ product, item }) => ({ product, quantity: item.quantity, flashQuantity: 0 })),
      );
    }
    return order;
  };
}

const CREATOR_PRICE = bilingual('创作者批发价', 'Creator price');
const LAUNCH_OFFER = bilingual('新品立减', 'Launch offer');

/** What linxi has bought: one order of each kind that the screens tell apart, and older ones. */
const ORDERS: SampleOrder[] = [
  {
    minutesAgo: 4,
    lines: [{ productId: 'koi-tee', quantity: 2 }, { productId: 'hills-hoodie' }],
    shipping: 8_00,
    discounts: [{ type: 'flash', label: LAUNCH_OFFER, amount: 20_00 }],
  },
  { status: 'PAID', minutesAgo: 3 * HOUR },
  { status: 'PAID', minutesAgo: 5 * HOUR, total: 0, payments: [] },
  {
    status: 'PROCESSING',
    minutesAgo: 1.4 * DAY,
    lines: [{ quantity: 12 }],
    discounts: [
      { type: 'creator_wholesale', label: CREATOR_PRICE, amount: 120_00 },
      { type: 'flash', label: LAUNCH_OFFER, amount: 0 },
    ],
  },
  { status: 'SHIPPED', minutesAgo: 4.6 * DAY, lines: [{}, {}] },
  { status: 'SHIPPED', minutesAgo: 3.15 * DAY },
  { status: 'RECEIVED', minutesAgo: 12 * DAY },
  { status: 'CLOSED', minutesAgo: 13 * DAY },
  { status: 'PARTIAL_REFUNDED', minutesAgo: 20 * DAY, lines: [{ quantity: 3 }] },
  { status: 'REFUNDED', minutesAgo: 31 * DAY },
  { status: 'ON_HOLD', minutesAgo: 40 * DAY },
  {
    status: 'RECEIVED',
    minutesAgo: 70 * DAY,
    asStored: { discountSnapshot: { bulkDiscount: 0, couponDiscount: 5, couponName: null } },
  },
];

/** What others bought from linxi lately. */
const SALES: [buyer: string, SampleOrder][] = [
  ['mika', { status: 'PROCESSING', minutesAgo: 7 * HOUR }],
  ['aju', { status: 'SHIPPED', minutesAgo: 4 * DAY, lines: [{ quantity: 2 }] }],
  ['bantang', { status: 'RECEIVED', minutesAgo: 9 * DAY, lines: [{ quantity: 3 }] }],
  ['qiudaoyu', { status: 'RECEIVED', minutesAgo: 16 * DAY }],
  ['kenji', { status: 'REFUNDED', minutesAgo: 22 * DAY }],
  ['shanyue', { status: 'RECEIVED', minutesAgo: 38 * DAY, lines: [{ quantity: 2 }] }],
];

export function addFirstOrders(toolkit: Toolkit): void {
  const add = toolkit.shared(createSamples);
  const tell = toolkit.shared(createNotices);
  for (const sample of ORDERS) {
    const order = add('linxi', sample);
    const { paidAt, shipment } = order;
    if (paidAt) toolkit.at(shipment?.shippedAt ?? paidAt, () => tell(order));
  }
  for (let month = 3; month < 26; month += 1) {
    add('linxi', { status: 'RECEIVED', minutesAgo: (month * 31 + (month % 5)) * DAY });
  }
  for (const [buyer, { lines = [{}], ...sample }] of SALES) {
    add(buyer, { ...sample, lines: lines.map((line) => ({ ...line, productId: 'linxi-tee' })) });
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
