import { showError } from '@/components/ui/toast';
import {
  SITE_ORIGIN,
  WECHAT_APP_ID,
  WECHAT_CORP_ID,
  WECHAT_LEGACY_SERVICE_URL,
} from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { untilSuccess } from '@/lib/until-success';
import { wechat } from '@/platform/wechat';

/** The customer-service chat to open when the backend cannot name a better one. */
export const LEGACY_CUSTOMER_SERVICE_URL = WECHAT_LEGACY_SERVICE_URL;

/** WeChat returns to the app through this address. */
const UNIVERSAL_LINK = `${SITE_ORIGIN}/app/wechat-return/`;

const logger = getLogger('WECHAT');

const registration = untilSuccess(async () => {
  try {
    const isRegistered = await wechat.registerApp(WECHAT_APP_ID, UNIVERSAL_LINK);
    if (isRegistered) logger.info('WeChat registerApp success');
    else logger.error('WeChat registerApp returned false', { universalLink: UNIVERSAL_LINK });
    return isRegistered;
  } catch (error) {
    logger.error('WeChat registerApp threw', error);
    return false;
  }
});

/** Registers the app with WeChat, which every other use needs. Never rejects. */
export const initWeChat = (): Promise<boolean> => registration.run();

function refuse(text: string): false {
  showError(text);
  return false;
}

const refuseAsMissing = () => refuse(i18n._('oC4IuJ' /* WeChat isn't installed on this phone */));

/** Whether WeChat can take something from us; when it cannot, the user has been told why. */
export async function ensureWechatReady(): Promise<boolean> {
  if (!registration.hasSucceeded())
    return refuse(i18n._('n2gxU2' /* WeChat isn't ready yet. Try again in a moment. */));
  return (await wechat.isWXAppInstalled()) || refuseAsMissing();
}

/** Brings WeChat to the front, or says why that is not possible. Never rejects. */
export async function openWeChat(): Promise<void> {
  try {
    if (await wechat.isWXAppInstalled()) await wechat.openWXApp();
    else refuseAsMissing();
  } catch (error) {
    logger.error('Failed to open WeChat', error);
    refuse(i18n._('OSbnh9' /* Couldn't open WeChat. Please open it yourself. */));
  }
}

/** Opens a customer-service chat in WeChat, or says why that is not possible. Never rejects. */
export async function openWeChatCustomerService(url: string): Promise<boolean> {
  try {
    if (!registration.hasSucceeded()) logger.error('WeChat SDK not registered');
    if (!(await ensureWechatReady())) return false;
    const isOpen = await wechat.openWeChatCustomerServiceChat(WECHAT_CORP_ID, url);
    return isOpen || refuse(i18n._('TrCY2G' /* WeChat didn't open support. Please try again. */));
  } catch (error) {
    logger.error('Failed to open customer service', error);
    return refuse(i18n._('QU2tL9' /* Couldn't open support. Please try again later. */));
  }
}
