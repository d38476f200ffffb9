import { AlipayIcon } from '@/components/ui/alipay-icon';
import type { IconGlyph } from '@/components/ui/icon';
import { WechatIcon } from '@/components/ui/wechat-icon';

import type { PaymentMethod } from './payment-channels';

type Look = {
  /** The id of a text. */
  name: string;
  icon: IconGlyph;
  /** Its brand's colour. */
  className: string;
};

/** In the order in which they are offered. */
export const PAYMENT_METHODS: Record<PaymentMethod, Look> = {
  alipay: {
    name: 'j9ysCX' /* Alipay */,
    icon: AlipayIcon,
    className: 'text-channel-alipay',
  },
  wechat: {
    name: 'YVmhIw' /* WeChat Pay */,
    icon: WechatIcon,
    className: 'text-channel-wechat',
  },
};

const names = new Map(Object.entries(PAYMENT_METHODS).map(([method, { name }]) => [method, name]));

/** The id of the name of what the server says was paid with. It knows more than this app offers. */
export const paymentMethodName = (method: string | null | undefined): string | undefined =>
  names.get(method?.toLowerCase() ?? '');
