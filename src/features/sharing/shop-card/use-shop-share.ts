import { SITE_ORIGIN } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';

import { waysToShare } from '../share-actions';
import { downloadShareImage } from '../share-images';

export type SharedShop = {
  /** That of the owner, too. */
  id: string;
  username: string;
  name: string;
  image?: string | null;
};

/** Opens the shop in the app and in any browser. */
export const getShopUrl = (username: string): string => `${SITE_ORIGIN}/shop/${username}`;

/** The ways to send a shop on. None of them rejects. */
export const useShopShare = ({ username, name, image }: SharedShop) =>
  waysToShare({
    url: getShopUrl(username),
    message: name,
    dialogTitle: i18n._('0yiFW8' /* Share shop */),
    copyFailure: 'Copy shop link failed',
    card: () => ({
      what: 'shop mini program',
      path: `/pages/shop/index?username=${username}`,
      title: name,
      thumbnail: image ? () => downloadShareImage(image, 'mini-program-thumbnail') : undefined,
    }),
  });
