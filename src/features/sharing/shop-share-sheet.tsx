export type SharedShop = {
  id: string;
  username: string;
  name: string;
  image?: string | null;
};

type ShopShareSheetProps = {
  visible: boolean;
  onClose: () => void;
  shop: SharedShop;
  /** Other people's shops can also be reported and blocked. */
  isOwnShop?: boolean;
};

/** Will send a shop on. */
export function ShopShareSheet(_props: ShopShareSheetProps) {
  return null;
}
