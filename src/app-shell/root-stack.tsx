import { Stack } from 'expo-router';
import type { ComponentProps } from 'react';

import { NAVIGATION_SCREEN_OPTIONS } from '@/navigation/screen-options';

type ScreenOptions = ComponentProps<typeof Stack.Screen>['options'];

/** What each screen lays over the options of a plain page. */
const SCREENS: Record<string, ScreenOptions> = {
  '(tabs)': {},
  '(auth)': NAVIGATION_SCREEN_OPTIONS.dismissibleTask,
  app: { animation: 'none' },
  'product/[id]': {},
  'product/mockup/[id]': { animation: 'fade' },
  'products/manage': {},
  'products/[id]': {},
  'shop/[username]': {},
  'orders/index': {},
  'orders/[id]': {},
  'orders/logistics/[id]': {},
  'after-sales/index': {},
  'after-sales/[id]': {},
  'after-sales/apply/[orderId]': {},
  cart: {},
  'share/cart/[id]': {},
  search: { animation: 'none' },
  checkout: {},
  'address/index': {},
  'address/edit': {},
  'creator-apply/index': {},
  'earnings/index': {},
  'earnings/[id]': {},
  'earnings/list': {},
  'earnings/records': {},
  'earnings/kyc': {},
  'earnings/accounts/index': {},
  'earnings/accounts/new': {},
  'earnings/accounts/alipay': {},
  'earnings/withdrawals/index': {},
  'earnings/withdrawals/new': {},
  'earnings/withdrawals/[id]': {},
  'shop-qr': NAVIGATION_SCREEN_OPTIONS.transparentOverlay,
  scan: NAVIGATION_SCREEN_OPTIONS.dismissibleTask,
  webview: { animation: 'slide_from_right' },
  'settings/index': {
    ...NAVIGATION_SCREEN_OPTIONS.page,
    animation: 'slide_from_right',
    animationTypeForReplace: 'push',
  },
  'settings/profile-edit/index': {},
  'settings/profile-edit/name': {},
  'settings/profile-edit/username': {},
  'settings/profile-edit/description': {},
  'settings/profile-edit/avatar': {},
  'settings/profile-edit/banner': {},
  'settings/account-security': {},
  'settings/change-phone': {},
  'settings/change-password': {},
  'settings/language': {},
  'settings/feature-debug': {},
  'settings/feature-debug-preview': {},
  'settings/ui-catalog': {},
  'settings/invite-code': {},
  'settings/collected-info': {},
  'settings/device-info': {},
  'settings/agreements': {},
  'moderation/report': {},
  'settings/notifications': {},
  'settings/privacy': {},
  'legal/[slug]': {},
  'meme/index': {},
  'meme/maker': {},
  'meme/mbti/index': {},
  'meme/mbti/quiz': {},
  'meme/mbti/avatar': {},
  'meme/series/[key]': {},
  'gallery/author/[username]': {},
  'gallery/community/[key]': {},
  'gallery/follows': {},
  'gallery/categories': {},
  'gallery/search': { animation: 'none' },
  'gallery/post/[id]': {},
  'gallery/post/new': NAVIGATION_SCREEN_OPTIONS.protectedTask,
  'gallery/task/[id]': {},
  'gallery/tag/[name]': {},
  'gallery/template/[id]': { animation: 'none' },
  'gallery/template/[id]/free-edit': {},
  'gallery/topics': {},
  'gallery/work/[id]': {},
  'gallery/work/[id]/publish': {},
  'artwork-editor': NAVIGATION_SCREEN_OPTIONS.embeddedProtectedTask,
  'quick-design/index': NAVIGATION_SCREEN_OPTIONS.embeddedProtectedTask,
};

export function RootStack() {
  return (
    <Stack screenOptions={NAVIGATION_SCREEN_OPTIONS.page}>
      {Object.entries(SCREENS).map(([name, options]) => (
        <Stack.Screen key={name} name={name} options={options} />
      ))}
    </Stack>
  );
}
