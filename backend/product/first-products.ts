import { STYLE_NAMES } from '../art/artwork';
import { artPicture } from '../art/pictures';
import { seededRandom } from '../art/random';
import type { Toolkit } from '../core/feature';
import { bilingual } from '../core/wording';
import { createFollows } from '../gallery/follows';
import { createGallery } from '../gallery/store';
import { SUBJECTS } from '../gallery/subjects';
import { addDesign } from './designs';
import { BLANKS, type BlankName } from './blanks';
import { createShop } from './shop';

const DAY = 24 * 3_600_000;

/** Opens the shop: one product for each state that a product page can be in, and many others. */
export function fillShop(toolkit: Toolkit): void {
  const shop = toolkit.shared(createShop);
  const { members } = toolkit.shared(createGallery);
  const owner = (username: string) => members.find((member) => member.username === username)!.id;
  const now = Date.now();
  const { followers } = toolkit.shared(createFollows);
  /** Who can sign in sees what they earned, so each piece that they sold has its order. */
  const soldBy = (ownerId: string, toEachFollower: number) =>
    toolkit.people.canSignIn(ownerId) ? 0 : Math.round(followers(ownerId).length * toEachFollower);

  /** Has everything: a dearer size, materials, a colour without a flat picture, gaps. */
  const koi = addDesign(shop, {
    id: 'koi-tee',
    on: 'tee',
    art: { style: 'koi', seed: 5 },
    name: bilingual('池中锦鲤', 'Koi pond'),
    ownerId: owner('qiudaoyu'),
    cloths: ['white', 'black', 'brick'],
    totalSales: soldBy(owner('qiudaoyu'), 14),
  });
  for (const image of koi.images) {
    if (image.type === 'FLAT' && image.colour === 'BRICK') image.type = 'MODEL';
  }
  koi.images.forEach((image) => (image.isMain = image.type === 'COVER'));
  for (const sku of koi.skus) {
    if (sku.colour === 'WHITE') sku.material = 'COTTON';
    if (sku.colour === 'BLACK' && sku.size === 'XL') sku.isActive = false;
  }
  koi.skus = koi.skus.filter(({ colour, size }) => colour !== 'BRICK' || size !== '2XL');
  koi.skus.push(
    ...koi.skus
      .filter(({ colour }) => colour === 'WHITE')
      .map((sku) => ({
        ...sku,
        id: `${sku.id}-linen`,
        material: 'LINEN',
        price: sku.price + 20_00,
      })),
  );

  /** Its main picture writes the colour in another letter case, and none says how large it is. */
  const hills = addDesign(shop, {
    id: 'hills-hoodie',
    on: 'hoodie',
    art: { style: 'ink-mountains', seed: 3 },
    name: bilingual('远山', 'Far hills'),
    ownerId: owner('shanyue'),
    cloths: ['grey', 'sand', 'navy'],
  });
  hills.images = [
    ...hills.images.map((image) => ({
      ...image,
      isMain: image.type === 'FLAT' && image.colour === 'SAND',
      colour: image.colour?.toLowerCase(),
    })),
    { type: 'SHOWCASE' as const, ...artPicture({ style: 'ink-mountains', seed: 3 }, 0.6) },
  ].map(({ width: _width, height: _height, ...image }) => image);

  const onSale = (id: string, seed: number, flashSale: NonNullable<(typeof koi)['flashSale']>) =>
    addDesign(shop, {
      id,
      on: 'tee',
      art: { style: 'mascot', seed: `cat-${seed}` },
      name: SUBJECTS.mascot.titles[seed]!,
      ownerId: owner('aju'),
      cloths: ['white', 'sky'],
      isFlashEligible: true,
      totalSales: soldBy(owner('aju'), seed),
      flashSale,
    });
  onSale('sale-tee', 1, { id: 'sale-1', percentOff: 30, stockLeft: 2, endsAt: now + 2 * DAY });
  onSale('ending-tee', 2, { id: 'sale-2', percentOff: 30, stockLeft: 3, lasts: 20_000 });
  onSale('sold-out-tee', 3, { id: 'sale-3', percentOff: 30, stockLeft: 0, endsAt: now + DAY });

  addDesign(shop, {
    id: 'launch-mug',
    on: 'mug',
    art: { style: 'smiley', seed: 4 },
    name: bilingual('早安', 'Good morning'),
    ownerId: owner('mika'),
    price: 19_90,
    isFlashEligible: true,
    reduction: 5_50,
  });
  const gone = (id: string, status: string) =>
    addDesign(shop, {
      id,
      on: 'tote',
      art: { style: 'fruit', seed: id },
      name: bilingual('夏天的水果', 'Summer fruit'),
      ownerId: owner('bantang'),
      status,
      totalSales: soldBy(owner('bantang'), 2),
    });
  gone('delisted-tote', 'DELISTED');
  gone('withdrawn-tote', 'UNLISTED');

  /** Without anything that a product can do without. */
  addDesign(shop, {
    id: 'bare-cap',
    on: 'cap',
    art: { style: 'badge', seed: 2 },
    name: bilingual('旧款', 'Old model'),
    ownerId: 'person-gone',
    cloths: ['moss'],
    images: [],
    params: null,
    totalSales: null,
  });

  const ofLinxi = (id: string, seed: number, fields: Partial<typeof koi>) =>
    addDesign(shop, {
      id,
      on: 'tee',
      art: { style: 'bouquet', seed },
      name: SUBJECTS.bouquet.titles[seed]!,
      ownerId: toolkit.people.named('linxi').id,
      cloths: ['white', 'moss'],
      ...fields,
    });
  ofLinxi('linxi-tee', 1, { wholesale: { price: 59_00, minimum: 12 } });
  ofLinxi('linxi-draft-tee', 2, { status: 'UNLISTED', listedAt: null });
  ofLinxi('linxi-new-tee', 3, { wholesale: { price: 62_00, minimum: 5, isManaged: false } });

  const random = seededRandom('shop');
  const kinds = Object.keys(BLANKS) as BlankName[];
  for (let index = 0; index < 150; index += 1) {
    const style = random.deal(STYLE_NAMES);
    const on = random.pick<BlankName>(['tee', 'tee', 'tee', 'hoodie', 'tote', ...kinds]);
    const blank = BLANKS[on];
    const listedAt = now - random.between(1, 400) * DAY;
    const name = random.deal(SUBJECTS[style].titles);
    const ownerId = random.pick(members).id;
    addDesign(shop, {
      on,
      art: { style, seed: `shop-${index}` },
      name,
      ownerId,
      cloths: random.shuffled(blank.colours).slice(0, random.whole(1, 4)),
      price: blank.price + random.pick([0, 0, 10_00, 20_00, -10_00]),
      totalSales: soldBy(ownerId, random.next() ** 2 * 8),
      listedAt,
      createdAt: listedAt,
    });
  }

  for (const on of kinds) {
    addDesign(shop, {
      id: `ginger-${on}`,
      on,
      art: { style: 'mascot', seed: 'cat-7' },
      name: bilingual('橘猫', 'Ginger cat'),
      ownerId: owner('aju'),
      totalSales: soldBy(owner('aju'), random.next() * 8),
    });
  }
}
