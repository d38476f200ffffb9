import { useLingui } from '@lingui/react';
import { useNavigation, useRouter } from 'expo-router';

import { showError } from '@/components/ui/toast';
import { getAuthLoginHref } from '@/features/auth/login-link';
import { beginCreation } from '@/features/creation/begin-creation';
import {
  openParveloSocialProfile,
  type SocialPlatform,
} from '@/features/onboarding/beta/social-profiles';
import { saveQrAndOpenWeChat } from '@/features/sharing/save-qr';
import { getLogger } from '@/lib/logger';
import { useOneRun } from '@/lib/one-run';
import { toProfileProductsHref } from '@/navigation/app-links';
import { openLink } from '@/navigation/open-link';
import type { AppWebViewBridgeMessage, UploadResult } from './bridge-messages';
import { uploadPicture } from './upload-picture';

/** What a page asks the app to do; the other messages only tell where the page is. */
type PageRequest = Exclude<AppWebViewBridgeMessage, { type: 'url' | 'link-click' }>;
type NativeAction = Extract<PageRequest, { type: 'open-native' }>;

const logger = getLogger('WEBVIEW');

type Options = {
  goBack: () => void;
  applyAsCreator: () => void;
  sendUploadResult: (result: UploadResult) => void;
};

export function usePageRequests({ goBack, applyAsCreator, sendUploadResult }: Options) {
  const { _ } = useLingui();
  const router = useRouter();
  const screen = useNavigation();
  const saveQr = useOneRun(saveQrAndOpenWeChat);

  async function openSocialProfile(platform: SocialPlatform) {
    logger.info('Open Parvelo social profile from webview', { platform });
    if (await openParveloSocialProfile(platform)) return;
    const label = platform === 'douyin' ? _('n1czWN' /* Douyin */) : _('J5zuVn' /* Xiaohongshu */);
    showError(_('A9ovkv' /* {label} not detected, please install it first */, { label }));
  }

  function openNative(request: NativeAction) {
    logger.info('Handle semantic action from webview', { action: request.action });
    switch (request.action) {
      case 'pod-create': {
        const templateSlug = request.params?.categorySlug;
        return beginCreation({ intent: 'customize-product', templateSlug });
      }
      case 'product-manage':
        return router.push('/products/manage');
      case 'profile-products':
        return openLink(toProfileProductsHref());
      case 'creator-apply':
        return applyAsCreator();
      case 'product-detail': {
        const { id } = request.params;
        return router.push({ pathname: '/product/[id]', params: { id } });
      }
    }
  }

  return (request: PageRequest) => {
    // A page goes on running below the screens that it opened. From there it may only go away.
    const isCovered = !screen.isFocused();
    if (isCovered && request.type === 'pick-image')
      return sendUploadResult({ requestId: request.requestId, canceled: true });
    if (isCovered && request.type !== 'navigate-back') return;
    switch (request.type) {
      case 'pick-image':
        return void uploadPicture(request).then(sendUploadResult);
      case 'navigate-back':
        return goBack();
      case 'open-native':
        return openNative(request);
      case 'request-login':
        logger.info('Open native login from webview', { returnUrl: request.returnUrl });
        return router.push(getAuthLoginHref());
      case 'save-qr-and-open-wechat':
        return void saveQr(request.imageUrl);
      case 'open-social-profile':
        return void openSocialProfile(request.platform);
    }
  };
}
