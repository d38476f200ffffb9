import { useLingui } from '@lingui/react';
import { TShirtIcon } from 'phosphor-react-native/src/icons/TShirt';
import { type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { ScreenTheme } from '@/components/ui/screen-theme';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { PriceBreakdown } from '@/features/checkout/price-breakdown';
import { CreatorApprovedScreen } from '@/features/creator/creator-approved-screen';
import { CreatorTaskStatus } from '@/features/creator/creator-task-status';
import { FlashSaleBanner } from '@/features/product-page/purchase/flash-sale-banner';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { Page } from '@/navigation/page';
import { useRouteParams } from '@/navigation/route-params';

import { sampleCheckout, samplePresentations } from './samples';

/** Shows one state of the creator programme with local sample data. */
export function CreatorFeatureDebugPreviewScreen() {
  const { scenario = '' } = useRouteParams();
  return (
    <ScreenTheme syncChrome theme={scenario.startsWith('creator-task') ? 'dark' : 'light'}>
      <PreviewContent scenario={scenario} />
    </ScreenTheme>
  );
}

type Scenario = { scenario: string };

function PreviewContent({ scenario }: Scenario) {
  const { _ } = useLingui();
  const [openedAt] = useState(() => new Date().toISOString());
  if (scenario === 'creator-task-verified') {
    return <CreatorApprovedScreen qrcode={null} verifiedAt={openedAt} />;
  }
  if (scenario === 'creator-task-incomplete' || scenario === 'creator-task-complete') {
    const isComplete = scenario === 'creator-task-complete';
    return (
      <CreatorTaskStatus
        onUpgrade={() => {
          if (isComplete) showToast(_('wZg0VB' /* The preview upgrades nobody */));
        }}
        taskCompleted={isComplete}
        upgradeError={null}
        upgrading={false}
      />
    );
  }
  if (scenario.startsWith('flash-')) return <FlashPreview scenario={scenario} />;
  if (scenario.startsWith('checkout-')) return <CheckoutPreviewScreen scenario={scenario} />;
  return (
    <PreviewScaffold title={_('Ight7M' /* No such preview */)}>
      <Panel className="m-page-gutter">
        <Typography>{_('jmD1ve' /* Go back and choose one of the scenarios. */)}</Typography>
      </Panel>
    </PreviewScaffold>
  );
}

function PreviewScaffold({ title, children }: { title: string; children: ReactNode }) {
  return <Page title={title}>{children}</Page>;
}

function PreviewPage({ title, children }: { title: string; children: ReactNode }) {
  const insets = useSafeAreaInsets();
  return (
    <PreviewScaffold title={title}>
      <ScrollView
        contentContainerClassName="gap-row-gap p-page-gutter"
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      >
        {children}
      </ScrollView>
    </PreviewScaffold>
  );
}

function NoteBox({ title, children }: { title: string; children: string }) {
  return (
    <View className="gap-1 rounded-card-compact bg-muted-surface p-panel-inset">
      <Typography className="text-sm" weight="semibold">
        {title}
      </Typography>
      <Typography className="text-sm">{children}</Typography>
    </View>
  );
}

function FlashPreview({ scenario }: Scenario) {
  const { _ } = useLingui();
  const [presentations] = useState(() => samplePresentations(scenario));
  return (
    <PreviewPage title={_('O-l0k-' /* Flash sale preview */)}>
      <Panel className="overflow-hidden p-0">
        <View className="aspect-landscape items-center justify-center bg-media-preview-canvas">
          <Icon as={TShirtIcon} className="text-icon-secondary" size={72} />
        </View>
        <View className="gap-row-gap p-panel-inset">
          <View className="gap-1">
            <Typography weight="bold">{_('me6Kpr' /* Sample T-shirt */)}</Typography>
            <Typography className="text-sm" color="muted">
              {_('oNaO8x' /* Usually ¥99, flash price ¥69 */)}
            </Typography>
          </View>
          {presentations.map((state) => (
            <FlashSaleBanner
              key={state.kind}
              onExpired={() =>
                showToast(_('-M55AO' /* Debug: the offer refreshes after the countdown */))
              }
              state={state}
            />
          ))}
        </View>
      </Panel>
      <NoteBox title={_('CTsTwh' /* Preview description */)}>
        {_('I1r-Xg' /* Prices, quantities and times are local samples. */)}
      </NoteBox>
    </PreviewPage>
  );
}

function CheckoutPreviewScreen({ scenario }: Scenario) {
  const { _ } = useLingui();
  const [couponCode, setCouponCode] = useState('');
  const isWholesale = scenario === 'checkout-wholesale';
  const preview = useInLanguage(() => sampleCheckout(isWholesale));
  return (
    <PreviewPage
      title={
        isWholesale
          ? _('wruXux' /* Minimum order preview */)
          : _('9Qr3Jx' /* Checkout offer preview */)
      }
    >
      <PriceBreakdown
        couponCodeDraft={couponCode}
        onAdjustItems={() => showToast(_('YIMYHD' /* The preview has no items to adjust */))}
        onApplyCode={() => showToast(_('23_JHm' /* Debug preview will not submit … */))}
        onCouponChange={setCouponCode}
        preview={preview}
      />
      <NoteBox title={_('qR-hd2' /* These are the price details of the checkout … */)}>
        {isWholesale
          ? _('_zVZj3' /* With too few pieces, the notice names the minimum … */)
          : _('aiTm54' /* One coupon for each order. … */)}
      </NoteBox>
    </PreviewPage>
  );
}
