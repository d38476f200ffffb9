import { DOUYIN_ACCOUNT_ID, XIAOHONGSHU_ACCOUNT_ID } from '@/lib/config';
import { openUrl } from '@/platform/open-url';

/** Each app has several editions, with an address form of its own. */
const PROFILE_LINKS = {
  xiaohongshu: [`xhsdiscover://user/${XIAOHONGSHU_ACCOUNT_ID}`],
  douyin: [
    `snssdk1128://user/profile/${DOUYIN_ACCOUNT_ID}`,
    `snssdk2329://user/profile/${DOUYIN_ACCOUNT_ID}`,
    `snssdk1112://profile?id=${DOUYIN_ACCOUNT_ID}`,
    `snssdk1233://user/profile/${DOUYIN_ACCOUNT_ID}`,
  ],
};

export type SocialPlatform = keyof typeof PROFILE_LINKS;

/** Opens our profile in another app; false when none of its editions is installed. */
export async function openParveloSocialProfile(platform: SocialPlatform): Promise<boolean> {
  for (const link of PROFILE_LINKS[platform]) {
    try {
      await openUrl(link);
      return true;
    } catch {
      // This edition is not installed.
    }
  }
  return false;
}
