import { SITE_ORIGIN } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';
import type { WeChatScene } from '@/platform/wechat';

import { copyLink, shareLinkViaSystem, shareMiniProgram } from './share-actions';
import { downloadShareImage } from './share-images';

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
export function useShopShare({ username, name, image }: SharedShop) {
  const url = getShopUrl(username);
  const share = (scene: WeChatScene) =>
    shareMiniProgram(
      {
        what: 'shop mini program',
        path: `/pages/shop/index?username=${username}`,
        webpageUrl: url,
        title: name,
        thumbnail: image ? () => downloadShareImage(image, 'mini-program-thumbnail') : undefined,
      },
      scene,
    );
  return {
    shareToWechat: () => share('session'),
    shareToMoments: () => share('timeline'),
    shareViaSystem: () =>
      shareLinkViaSystem({ url, message: name, dialogTitle: i18n._('0yiFW8' /* Share shop */) }),
    copyLink: () => copyLink(url, 'Copy shop link failed'),
  };
}
