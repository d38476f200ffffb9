/** The beginnings of keys under which several features read, so that each can refresh the others. */
export const queryScopes = {
  browseHistory: ['browse-history'],
  cart: ['cart'],
  checkout: ['checkout'],
  creatorProducts: ['creator-products'],
  galleryUserProfiles: ['gallery', 'users', 'profiles'],
  inbox: ['gallery', 'inbox'],
  orderLists: ['orders', 'list'],
  orderStats: ['orders', 'stats'],
  orders: ['orders'],
  productManage: ['product-manage'],
  searchResults: ['search', 'results'],
  sharedCarts: ['cart-share', 'detail'],
  shops: ['shop'],
  userProfile: ['user-profile'],
} as const;

/** Whatever lists products. */
export const PLACES_OF_PRODUCTS = [
  queryScopes.browseHistory,
  queryScopes.cart,
  queryScopes.creatorProducts,
  queryScopes.searchResults,
  queryScopes.sharedCarts,
  queryScopes.shops,
];

/** What a creator has reached so far: a new product, an order and a payment change it. */
export const CREATOR_GROWTH_QUERY_ROOT = ['creator-growth'] as const;

/** What a payment changes besides the order. The buyer also gets a message about it. */
export const PAYMENT_NEWS = [CREATOR_GROWTH_QUERY_ROOT, queryScopes.inbox];
