import { LIGHT_COMMERCE_BRAND_ARGB } from '@/components/ui/tokens';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { push } from '@/platform/push';
import { PUSH_SUCCESS_CODE } from '@/platform/push-codes';

const logger = getLogger('PUSH');

/** Android's own levels. */
const IMPORTANCE = { default: 3, high: 4, max: 5 };

const URGENT = {
  importance: IMPORTANCE.max,
  showBadge: true,
  vibration: true,
  light: true,
  lightColor: LIGHT_COMMERCE_BRAND_ARGB,
};
const NORMAL = { importance: IMPORTANCE.high, showBadge: true, vibration: true, light: false };
const QUIET = { importance: IMPORTANCE.default, showBadge: false, vibration: false, light: false };

const getPushChannelGroup = () => ({
  id: 'parvelo_system',
  name: i18n._('kTsdlA' /* Parvelo notifications */),
  description: i18n._('VCUtq1' /* Updates on orders, interactions, your wallet and events */),
});

/** The server names one of them in each message. The user can silence each in the phone's settings. */
const getPushChannels = () => [
  {
    id: 'parvelo_order',
    name: i18n._('95warK' /* Orders & Logistics */),
    desc: i18n._('-Ob_7B' /* Order status updates including payment, … */),
    ...URGENT,
  },
  {
    id: 'parvelo_community',
    name: i18n._('KdSrT9' /* Interaction notifications */),
    desc: i18n._('6U0NBJ' /* Likes, comments, replies, follows, and reposts */),
    ...NORMAL,
  },
  {
    id: 'parvelo_wallet',
    name: i18n._('mWsE1F' /* Wallet */),
    desc: i18n._('OIaTaF' /* Earnings received and withdrawal progress */),
    ...URGENT,
  },
  {
    id: 'parvelo_auth',
    name: i18n._('4JpovE' /* Creator verification */),
    desc: i18n._('5QCG1f' /* Creator verification review results */),
    ...URGENT,
  },
  {
    id: 'parvelo_announcement',
    name: i18n._('DXnqhw' /* System Announcements */),
    desc: i18n._('oRcT2w' /* Service changes and important notices */),
    ...NORMAL,
  },
  {
    id: 'parvelo_marketing',
    name: i18n._('v_mk0e' /* Events and offers */),
    desc: i18n._('i5wuvW' /* New events and limited offers */),
    ...QUIET,
  },
];

/** Also gives existing ones their texts in the current language. Never rejects. */
export async function ensureAndroidChannels(): Promise<void> {
  try {
    const group = getPushChannelGroup();
    await push.createAndroidChannelGroup(group.id, group.name, group.description);
    const channels = getPushChannels();
    for (const channel of channels) {
      const result = await push.createAndroidChannel({ ...channel, groupId: group.id });
      if (result.code !== PUSH_SUCCESS_CODE) {
        logger.warn('createAndroidChannel failed', { id: channel.id, result });
      }
    }
    const ids = channels.map(({ id }) => id);
    logger.info('Android notification channels ensured', { count: ids.length, ids });
  } catch (error) {
    logger.error('ensureAndroidChannels exception', error);
  }
}
