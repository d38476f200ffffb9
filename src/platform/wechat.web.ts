import { deviceSetting, onDeviceEvent, parveloDevice, recordDeviceCall } from './browser-console';
import { displayUri } from './files.web';
import { visitOutsideApp } from './outside-app';
import { visitPaymentApp } from './payment-app';

const CANCELLED = -2;
const DENIED = -4;
const CODES = { paid: 0, cancelled: CANCELLED };
const LEAVE = { 'Back to Parvelo': null };

export const wechat: typeof import('./wechat').wechat = {
  addListener: (name, listener) => ({ remove: onDeviceEvent(`wechat.${name}`, listener) }),
  registerApp: async (appId, universalLink) => {
    recordDeviceCall('wechat.registerApp', { appId, universalLink });
    return deviceSetting('wechat.registers', true);
  },
  isWXAppInstalled: async () => deviceSetting('wechat.installed', true),
  openWXApp: async () => {
    void visitOutsideApp({ app: 'WeChat', text: 'Opened by Parvelo.', answers: LEAVE });
  },
  openWeChatCustomerServiceChat: async (corpId, url) => {
    recordDeviceCall('wechat.openWeChatCustomerServiceChat', { corpId, url });
    void visitOutsideApp({ app: 'WeChat', text: 'Customer service chat', answers: LEAVE });
    return true;
  },
  requestAuth: async ({ state }) => {
    const code = `wechat:${deviceSetting('wechat.account', 'newcomer')}`;
    void visitOutsideApp({
      app: 'WeChat',
      text: 'Parvelo asks for your name and picture.',
      answers: {
        Allow: { errorCode: 0, code, state },
        Decline: { errorCode: DENIED, state },
        Cancel: { errorCode: CANCELLED, state },
      },
    }).then((result) => parveloDevice.emit('wechat.onAuthResult', result));
    return true;
  },
  pay: async (request) => {
    recordDeviceCall('wechat.pay', request);
    if (!deviceSetting('wechat.opens', true)) return true;
    void visitPaymentApp('WeChat', request.prepayId).then((outcome) => {
      if (outcome === 'silent') return;
      const errorCode = outcome === 'failed' ? deviceSetting('wechat.failure', -1) : CODES[outcome];
      parveloDevice.emit('wechat.onPayResult', { errorCode });
    });
    return true;
  },
  shareImage: async (image) => {
    recordDeviceCall('wechat.shareImage', image);
    const isChat = image.scene === 'session';
    const text = isChat ? 'Send this picture to a chat' : 'Share this picture to Moments';
    await send(text, image.base64OrImageUri);
  },
  shareMiniProgram: async (card) => {
    recordDeviceCall('wechat.shareMiniProgram', card);
    const place = card.scene === 'session' ? 'Send to a chat' : 'Share to Moments';
    await send([place, card.title, card.webpageUrl].join('\n'), card.thumbBase64OrImageUri);
  },
};

async function send(text: string, picture?: string): Promise<void> {
  const failure = await visitOutsideApp({
    app: 'WeChat',
    text,
    picture: picture && displayUri(picture),
    answers: { Send: null, Cancel: 'The user did cancel', Fail: 'WeChat refused' },
  });
  if (failure) throw new Error(failure);
}
