import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { GiftIcon } from 'phosphor-react-native/src/icons/Gift';
import { HardDrivesIcon } from 'phosphor-react-native/src/icons/HardDrives';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { LightningIcon } from 'phosphor-react-native/src/icons/Lightning';
import { ListBulletsIcon } from 'phosphor-react-native/src/icons/ListBullets';
import { MagicWandIcon } from 'phosphor-react-native/src/icons/MagicWand';
import { MedalIcon } from 'phosphor-react-native/src/icons/Medal';
import { MoneyIcon } from 'phosphor-react-native/src/icons/Money';
import { PlayCircleIcon } from 'phosphor-react-native/src/icons/PlayCircle';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { StackIcon } from 'phosphor-react-native/src/icons/Stack';
import { StorefrontIcon } from 'phosphor-react-native/src/icons/Storefront';
import { TagIcon } from 'phosphor-react-native/src/icons/Tag';
import { TicketIcon } from 'phosphor-react-native/src/icons/Ticket';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { XCircleIcon } from 'phosphor-react-native/src/icons/XCircle';
import { Fragment, useEffect, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { confirm, showAlert } from '@/components/ui/alert-dialog';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { CampaignPopup } from '@/features/onboarding/campaigns/campaign-popup';
import type { CreatorGrowthPopupType } from '@/features/onboarding/campaigns/popup-rules';
import { toActivityWebviewHref } from '@/navigation/app-links';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';

import { SAMPLE_STATE, sampleEvent } from './samples';

const SEQUENCE: CreatorGrowthPopupType[] = [
  'FIRST_CREATION_REWARD',
  'CREATOR_UPGRADE_INVITE',
  'FIRST_CREATION_INVITE',
];
const PAUSE_MS = 250;

type Row = [icon: IconGlyph, title: string, description: string, onPress: () => void];

/** For those who work on the app: everything of the creator programme, without a test account for each state. */
export function CreatorFeatureDebugScreen() {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const { popup, startSequence, show } = usePopupPreview();
  const sections = useSections(startSequence, show);
  return (
    <Page className="bg-surface-grouped" title={_('bgQe8q' /* Creator feature debug */)}>
      <ScrollView
        contentContainerClassName="gap-section-gap p-page-gutter"
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
        showsVerticalScrollIndicator={false}
      >
        <View className="gap-1 rounded-card-compact bg-info-soft p-panel-inset">
          <Typography className="text-sm text-on-info-soft" weight="bold">
            {_('wq5NK1' /* Local preview */)}
          </Typography>
          <Typography className="text-sm text-on-info-soft">
            {_('8VTHi0' /* Simulations answer no pop-up, upgrade nobody and place no order. … */)}
          </Typography>
        </View>
        {sections.map(({ title, rows }) => (
          <View key={title} className="gap-2">
            <Typography className="px-1 text-sm" color="muted" role="heading" weight="semibold">
              {title}
            </Typography>
            <View className="overflow-hidden rounded-card-compact bg-card">
              {rows.map((row, index) => (
                <Fragment key={row[1]}>
                  {index > 0 && <View className="ml-16 h-px bg-border" />}
                  <DebugRow row={row} />
                </Fragment>
              ))}
            </View>
          </View>
        ))}
      </ScrollView>
      {popup}
    </Page>
  );
}

function DebugRow({ row: [icon, title, description, onPress] }: { row: Row }) {
  return (
    <Pressable
      accessibilityLabel={title}
      className="min-h-14 flex-row items-center gap-3 px-4 py-2.5 active:bg-surface-pressed"
      onPress={onPress}
      role="button"
    >
      <View className="size-9 items-center justify-center rounded-full bg-brand-soft">
        <Icon as={icon} className="text-content-brand" size={18} />
      </View>
      <View className="flex-1">
        <Typography weight="medium">{title}</Typography>
        <Typography className="text-xs" color="muted">
          {description}
        </Typography>
      </View>
      <Icon as={CaretRightIcon} className="text-tertiary-foreground" size={16} />
    </Pressable>
  );
}

/** The pop-ups as they are, except that their answers go nowhere. */
function usePopupPreview() {
  const { _ } = useLingui();
  const [type, setType] = useState<CreatorGrowthPopupType | null>(null);
  /** Null while a pop-up is shown by itself. */
  const [position, setPosition] = useState<number | null>(null);
  const next = type === null && position !== null ? SEQUENCE[position] : undefined;
  useEffect(() => {
    if (!next) return;
    const timer = setTimeout(() => setType(next), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [next]);

  const answer = (action: string) => {
    setType(null);
    showToast(_('dNC7XO' /* Pop-up answered: {action} */, { action }));
    const following = position === null ? SEQUENCE.length : position + 1;
    setPosition(following < SEQUENCE.length ? following : null);
  };
  const show = (shown: CreatorGrowthPopupType) => {
    setPosition(null);
    setType(shown);
  };
  return {
    show,
    startSequence() {
      setPosition(0);
      setType(SEQUENCE[0]!);
    },
    popup: type && (
      <CampaignPopup
        key={type}
        UpgradeDialog={SimulatedUpgrade}
        event={sampleEvent(type)}
        onAction={answer}
        state={SAMPLE_STATE}
      />
    ),
  };
}

type SimulatedUpgradeProps = { onDismiss: () => void; onUpgraded: () => void };

/** In place of the dialog that would upgrade the account. */
function SimulatedUpgrade({ onDismiss, onUpgraded }: SimulatedUpgradeProps) {
  const { _ } = useLingui();
  const [ask] = useState(() => () => {
    showAlert({
      title: _('fg7Z3J' /* Go on with this simulation? */),
      message: _('DklBAY' /* This is a local Debug preview and no data will be modified. */),
      actions: [
        { label: _('jxD-iQ' /* Cancel */), style: 'cancel', onPress: onDismiss },
        { label: _('7HDCCc' /* Confirm */), onPress: onUpgraded },
      ],
    });
  });
  useEffect(ask, [ask]);
  return null;
}

function useSections(startSequence: () => void, show: (type: CreatorGrowthPopupType) => void) {
  const { _ } = useLingui();
  const { push } = useGuardedNavigation();
  const open = (path: string) => () => push(path as '/');
  const openActivity = (name: Parameters<typeof toActivityWebviewHref>[0]) => () =>
    push(toActivityWebviewHref(name) as never);
  const preview = (scenario: string) => () =>
    push({ pathname: '/settings/feature-debug-preview', params: { scenario } });
  const ask = () =>
    confirm({
      title: _('fg7Z3J' /* Go on with this simulation? */),
      message: _('DklBAY' /* This is a local Debug preview and no data will be modified. */),
      label: _('7HDCCc' /* Confirm */),
      isDestructive: true,
      onConfirm: () => showToast(_('W7Bra9' /* Confirmed, and nothing has changed */)),
    });
  const sections: { title: string; rows: Row[] }[] = [
    {
      title: _('SRGbL8' /* Growth pop-ups */),
      rows: [
        [
          PlayCircleIcon,
          _('3UTSkU' /* Experience 3 growth pop-ups in sequence */),
          _('6W-Cqh' /* First gift package → Creator upgrade invitation → … */),
          startSequence,
        ],
        [
          GiftIcon,
          _('Wu_YZt' /* First creation reward */),
          _('4y4pqZ' /* Reward pop-up window after completing the first creation */),
          () => show('FIRST_CREATION_REWARD'),
        ],
        [
          MedalIcon,
          _('iCFmaa' /* Invitation to become a creator */),
          _('6-g9qY' /* Invitation pop-up window after the task has been completed … */),
          () => show('CREATOR_UPGRADE_INVITE'),
        ],
        [
          SparkleIcon,
          _('5A5u28' /* First creation invitation */),
          _('ltowMd' /* Invitation pop-up for somebody who has made no product yet */),
          () => show('FIRST_CREATION_INVITE'),
        ],
      ],
    },
    {
      title: _('UnXdco' /* Activity pages */),
      rows: [
        [
          GiftIcon,
          _('l2Sjrr' /* First creation activity */),
          _('HYeW4g' /* Real page, opened in the app */),
          openActivity('firstCreation'),
        ],
        [
          MoneyIcon,
          _('dKle2N' /* Earn by designing */),
          _('HYeW4g' /* Real page, opened in the app */),
          openActivity('creatorIncentive'),
        ],
      ],
    },
    {
      title: _('Il1nI2' /* Creator task */),
      rows: [
        [
          ListBulletsIcon,
          _('jISmFM' /* Not verified */),
          _('2K04uk' /* Display two types of complete tasks and status descriptions */),
          preview('creator-task-incomplete'),
        ],
        [
          CheckCircleIcon,
          _('naCG_G' /* Task completed */),
          _('9vfLUa' /* Display the upgrade to creator button. … */),
          preview('creator-task-complete'),
        ],
        [
          HardDrivesIcon,
          _('EQiPg9' /* Real creator task page */),
          _('iUmBVP' /* Reads how far the test account has come */),
          open('/creator-apply'),
        ],
        [
          MedalIcon,
          _('Gi5R7U' /* Verified creator page */),
          _('oJ-rTZ' /* Verified just now, with no community yet */),
          preview('creator-task-verified'),
        ],
        [
          MoneyIcon,
          _('JyoIbn' /* Creator incentives */),
          _('PCJmsV' /* Real page about what creators earn */),
          openActivity('creatorIncentive'),
        ],
      ],
    },
    {
      title: _('d0exU0' /* Flash sale and checkout */),
      rows: [
        [
          LightningIcon,
          _('9Q9Ftr' /* Flash sale qualification tips */),
          _('eMVTkh' /* What shows before eligibility is known */),
          preview('flash-eligibility'),
        ],
        [
          TagIcon,
          _('hRyJ-m' /* Flash sale running */),
          _('o2CYOP' /* All pieces at the flash price, with a countdown */),
          preview('flash-active'),
        ],
        [
          StackIcon,
          _('iKo48I' /* Part of the pieces at the flash price */),
          _('HWOH2_' /* Two at the flash price and two at the regular price */),
          preview('flash-mixed'),
        ],
        [
          XCircleIcon,
          _('y9IhTY' /* Flash sale over */),
          _('DW8He0' /* Check out two tips for not continuing to enjoy flash sale prices */),
          preview('flash-ended'),
        ],
        [
          ShoppingCartIcon,
          _('2k7eQj' /* Minimum order is 10 pieces */),
          _('9_6evb' /* Minimum quantity prompt and return adjustment entry … */),
          preview('checkout-wholesale'),
        ],
        [
          TicketIcon,
          _('oMBl_Y' /* Flash price with a coupon */),
          _('LyyRlf' /* Both discounts in the checkout preview */),
          preview('checkout-flash'),
        ],
        [
          StorefrontIcon,
          _('Oo5qB6' /* Real product management */),
          _('BGWcBD' /* Check out the three states of one-print, on-shelf, … */),
          open('/products/manage'),
        ],
        [
          MagicWandIcon,
          _('a8zwoY' /* Real product workbench */),
          _('YvwGq3' /* Begins with an empty product */),
          open('/quick-design'),
        ],
      ],
    },
    {
      title: _('eD1xGL' /* Feedback samples */),
      rows: [
        [
          CheckCircleIcon,
          _('xpCwCF' /* Success notice */),
          _('_huQbC' /* Short notice after something worked */),
          () => showToast(_('DRb7JQ' /* Operation successful */)),
        ],
        [
          InfoIcon,
          _('OkBfEy' /* Info */),
          _('eBXdby' /* Short notice that only informs */),
          () => showToast({ text: _('si6FQT' /* This is a plain notice */), preset: 'info' }),
        ],
        [
          WarningCircleIcon,
          _('IPPPfA' /* Something went wrong */),
          _('zIJtsJ' /* Short notice after something failed */),
          () => showError(_('797hS0' /* Operation failed, please try again later */)),
        ],
        [
          WarningIcon,
          _('L9ikDM' /* Question before an action */),
          _('UJquIm' /* Dialog with cancel and confirm */),
          ask,
        ],
      ],
    },
  ];
  return sections;
}
