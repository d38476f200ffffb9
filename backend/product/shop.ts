import { CLOTH_COLOURS, type ClothColour } from '../art/garments';
import type { Picture } from '../art/pictures';
import { Refusal } from '../core/refusal';
import { colourName, type Blank } from './blanks';

export type ShopSku = {
  id: string;
  colour: string;
  size: string;
  material: string;
  /** In fen, like all amounts here. */
  price: number;
  isActive: boolean;
};
export type ShopColour = {
  id: string;
  name: string;
  hex: string;
  isActive: boolean;
  isDeleted?: boolean;
};
export type ShopImage = Partial<Picture> & {
  /** Given when somebody first asks for the pictures. */
  id?: string;
  /** The creator added it; only those can be deleted. */
  isOwn?: boolean;
  url: string;
  type: 'COVER' | 'FLAT' | 'MODEL' | 'SHOWCASE' | 'DETAIL' | 'FULLSCREEN_MODEL';
  colour?: string;
  side?: 'front' | 'back';
  isMain?: boolean;
};

export type ShopProduct = {
  id: string;
  title: string;
  description?: string | null;
  ownerId: string;
  status: string;
  /** Null when it was never listed. */
  listedAt: number | null;
  createdAt: number;
  updatedAt?: number;
  categoryKey: string;
  categorySlug: string;
  price: number;
  skus: ShopSku[];
  colours: ShopColour[];
  images: ShopImage[];
  params: { label: string; value: string }[] | null;
  totalSales: number | null;
  /** What its creator pays from `minimum` pieces on. */
  wholesale: { price: number; minimum: number; isManaged?: boolean };
  isFlashEligible: boolean;
  /** Some pieces for less, until a time; or for so long from when somebody first looks. */
  flashSale: {
    id: string;
    percentOff: number;
    stockLeft: number;
    endsAt?: number;
    lasts?: number;
  } | null;
  /** Off the price of each piece, for everybody. */
  reduction: number;
  /** What older products have in another form: fields of the answers. */
  asStored?: Record<string, unknown>;
};

const notFound = () => new Refusal('PRODUCT_NOT_FOUND', { status: 404 });

/** What a piece costs its creator, if nothing else was agreed. */
export const usualWholesale = (price: number): number => Math.round(price * 0.6);

type NewProduct = Partial<ShopProduct> & Pick<ShopProduct, 'title' | 'ownerId' | 'skus' | 'price'>;

/** Everything that is for sale, as `toolkit.shared(createShop)`. All other records name its SKUs. */
export function createShop() {
  const products = new Map<string, ShopProduct>();
  /** Orders still name them, and their sales count. */
  const removed = new Map<string, ShopProduct>();
  const listeners: ((product: ShopProduct) => void)[] = [];

  function add(fields: NewProduct): ShopProduct {
    const product: ShopProduct = {
      id: `product-${products.size + removed.size + 1}`,
      status: 'LISTED',
      listedAt: Date.now(),
      createdAt: Date.now(),
      categoryKey: 'T_SHIRT',
      categorySlug: 'tshirt',
      colours: [],
      images: [],
      params: null,
      totalSales: 0,
      wholesale: { price: usualWholesale(fields.price), minimum: 10 },
      isFlashEligible: false,
      flashSale: null,
      reduction: 0,
      ...fields,
    };
    products.set(product.id, product);
    for (const listener of listeners) listener(product);
    return product;
  }
  function remove(product: ShopProduct): void {
    products.delete(product.id);
    removed.set(product.id, product);
  }

  function find(id: string | undefined): ShopProduct {
    const product = products.get(id ?? '');
    if (!product) throw notFound();
    return product;
  }
  function findSku(id: string): { product: ShopProduct; sku: ShopSku } {
    for (const product of products.values()) {
      const sku = product.skus.find((each) => each.id === id);
      if (sku) return { product, sku };
    }
    throw notFound();
  }

  return {
    /** The newest last. */
    all: (): ShopProduct[] => [...products.values()],
    add,
    remove,
    /** Whoever listens hears first of the products that there are. */
    onAdd(listener: (product: ShopProduct) => void): void {
      listeners.push(listener);
      products.forEach((product) => listener(product));
    },
    find,
    /** Also what is no longer there, for those who have bought it. */
    findBought: (id: string): ShopProduct => removed.get(id) ?? find(id),
    findSku,
    salesOf: (ownerId: string): number =>
      [...products.values(), ...removed.values()]
        .filter((product) => product.ownerId === ownerId)
        .reduce((sum, { totalSales }) => sum + (totalSales ?? 0), 0),
  };
}

/** Creators can switch a colour off, and with it all of its sizes. */
export const isOffered = ({ colours }: ShopProduct, sku: ShopSku): boolean =>
  sku.isActive && colours.every(({ id, isActive }) => id !== sku.colour || isActive);

export type Shop = ReturnType<typeof createShop>;

export const clothColour = (colour: ClothColour): ShopColour => ({
  id: colour.toUpperCase(),
  name: colourName(colour),
  hex: CLOTH_COLOURS[colour],
  isActive: true,
});

/** Every size of every colour in every material. */
export function skusOf(
  productId: string,
  colours: string[],
  { price, sizes, materials, dearer = {} }: Pick<Blank, 'price' | 'sizes' | 'materials' | 'dearer'>,
): ShopSku[] {
  return colours.flatMap((colour) =>
    materials.flatMap((material) =>
      sizes.map((size) => ({
        id: skuId(productId, colour, material === 'DEFAULT' ? '' : material, sizes[1] ? size : ''),
        colour,
        size,
        material,
        price: price + (dearer[size] ?? 0),
        isActive: true,
      })),
    ),
  );
}

/** Such as "koi-tee-black-xl". */
const skuId = (...parts: string[]) =>
  parts.filter(Boolean).join('-').toLowerCase().replaceAll('/', '-');
