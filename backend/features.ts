import { addressBook } from './address/address-book';
import { districts } from './address/districts';
import { afterSales } from './after-sales/after-sales';
import { appImages } from './app-shell/app-images';
import { appUpdates } from './app-shell/app-updates';
import { sitePages } from './app-shell/site-pages';
import { pictures } from './art/pictures';
import { legal } from './auth/legal';
import { browseHistory } from './browse-history/browse-history';
import { cart } from './cart/cart';
import { shareCollections } from './cart/share-collections';
import { checkout } from './checkout/checkout';
import { imageLibrary } from './creation/image-library';
import { creatorProgramme } from './creator/creator-programme';
import { shops } from './creator/shops';
import { customerService } from './customer-service';
import { earnings } from './earnings/earnings';
import { identityCheck } from './earnings/identity';
import { payoutAccounts } from './earnings/payout-accounts';
import { withdrawals } from './earnings/withdrawals';
import { galleryFeed } from './gallery/feed';
import { inbox } from './notifications/inbox';
import { galleryPeople } from './gallery/people';
import { galleryPosts } from './gallery/posts';
import { galleryTasks } from './gallery/tasks';
import { galleryTemplates } from './gallery/templates';
import { userAssets } from './gallery/user-assets';
import { galleryWorks } from './gallery/works';
import { memeAvatars } from './meme/avatars';
import { memes } from './meme/memes';
import { memePictures } from './meme/pictures';
import { mockups } from './mockup-renderer/mockups';
import { moderationBlocks } from './moderation/blocks';
import { pushPreferences } from './notifications/push-preferences';
import { onboarding } from './onboarding/onboarding';
import { moderationReports } from './moderation/reports';
import { orders } from './orders/orders';
import { createdProducts } from './product-generation/created-products';
import { managedProducts } from './product/managed-products';
import { productCatalog } from './product/product-catalog';
import { products } from './product/products';
import { profile } from './profile/profile';
import { profileChanges } from './profile/profile-changes';
import { productTemplates } from './quick-design/product-templates';
import { search } from './search/search';
import { inviteCodes } from './settings/invite-codes';

/** Each feature answers its own calls. Tests seed it by the name that it has here. */
export const features = {
  addressBook,
  appImages,
  appUpdates,
  browseHistory,
  cart,
  checkout,
  createdProducts,
  creatorProgramme,
  customerService,
  districts,
  earnings,
  galleryFeed,
  galleryPeople,
  galleryPosts,
  galleryTasks,
  galleryTemplates,
  galleryWorks,
  identityCheck,
  imageLibrary,
  inbox,
  inviteCodes,
  legal,
  memeAvatars,
  memePictures,
  memes,
  managedProducts,
  mockups,
  moderationBlocks,
  onboarding,
  moderationReports,
  payoutAccounts,
  pictures,
  productCatalog,
  products,
  profile,
  profileChanges,
  productTemplates,
  pushPreferences,
  search,
  shops,
  // After the products, of which its first ones are made.
  orders,
  // After the orders that it is about.
  afterSales,
  shareCollections,
  sitePages,
  userAssets,
  withdrawals,
};
