type CollectedInfo = {
  /** The texts are ids. */
  type: string;
  purpose: string;
  scene: string;
  collector: string;
  /** Where the user can see or change it. */
  route?: string;
};

const collector = '1je4ek'; /* Parvelo, as the operator */
const PROFILE = '/settings/profile-edit';

/** What the law wants to be told: each kind of personal information, and what becomes of it. */
export const COLLECTED_INFO_ITEMS: CollectedInfo[] = [
  {
    type: 'o85pUg' /* Phone number for signing in */,
    purpose: 'JI3Xey' /* Sign up, sign in and recover your account */,
    scene: 'gRtc97' /* Signing in or changing your number */,
    collector,
    route: '/settings/account-security',
  },
  {
    type: '5fo4U8' /* Username */,
    purpose: '41mRty' /* Display creator identity and community interaction badges */,
    scene: 'GgPyPl' /* Signing up or editing your profile */,
    collector,
    route: PROFILE,
  },
  {
    type: 'KOxr06' /* Avatar */,
    purpose: 'FC4jQf' /* Profile image display */,
    scene: '6gQVMl' /* Edit profile */,
    collector,
    route: PROFILE,
  },
  {
    type: 'S20uz1' /* Bio and profile banner */,
    purpose: 'P8vZAq' /* Introduce yourself on your page */,
    scene: '6gQVMl' /* Edit profile */,
    collector,
    route: PROFILE,
  },
  {
    type: 'yEmxNT' /* Recipient's name */,
    purpose: 'q9TtQ5' /* Hand the package to the right person */,
    scene: '9Y5hse' /* Create or edit shipping address */,
    collector,
    route: '/address',
  },
  {
    type: 'v7ob5B' /* Recipient's phone */,
    purpose: 'wxVvVM' /* Reach the recipient about the delivery */,
    scene: '9Y5hse' /* Create or edit shipping address */,
    collector,
    route: '/address',
  },
  {
    type: '5xNPrh' /* Shipping Address */,
    purpose: 'A5hi7q' /* Determine delivery destination (province/city/district/address) */,
    scene: '9Y5hse' /* Create or edit shipping address */,
    collector,
    route: '/address',
  },
  {
    type: 'Cn9BQ0' /* Order information */,
    purpose: 'u-JBQB' /* Make your products, show your orders and handle refunds */,
    scene: '1h4pud' /* Submit and view orders */,
    collector,
    route: '/orders',
  },
  {
    type: 'tEMpk0' /* Payment information */,
    purpose: '82SdtB' /* Complete product payment and verify transaction status */,
    scene: 'NaC3zP' /* Pay for order */,
    collector,
    route: '/orders',
  },
  {
    type: 'CXNkrQ' /* Shipping information */,
    purpose: '6ADQ3p' /* Track package shipping and delivery status */,
    scene: 'nk-wof' /* After an order has been shipped */,
    collector,
    route: '/orders',
  },
  {
    type: 'fEnzuy' /* Design material you upload */,
    purpose: '__ieZX' /* Make designs and print products */,
    scene: 'GMVWp3' /* Uploading design material for a custom product */,
    collector,
  },
  {
    type: 'WaI_6-' /* Device information */,
    purpose: '10MmiL' /* Maintain login sessions and ensure account security */,
    scene: 'EkQzVk' /* Login session persistence */,
    collector,
    route: '/settings/device-info',
  },
];
