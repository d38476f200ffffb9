import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import { CampaignPopupShell } from '@/features/creator/campaign-popup-shell';
import { CreatorUpgradeConfirmationDialog } from '@/features/creator/creator-upgrade-confirmation-dialog';

import artwork from '../../../../assets/images/campaigns/creator-upgrade-invite.png';
import { CampaignCloseButton, CampaignLink, CampaignPill } from './campaign-buttons';
import type { CampaignPopupProps } from './campaign-popup-props';
import { useIsSmallCampaign } from './small-campaign';

/** Invites to become a creator. Its button leads to the dialog that does it, whose end is the answer. */
export function CreatorUpgradeInvitePopup({
  submitting,
  onAction,
  UpgradeDialog = CreatorUpgradeConfirmationDialog,
}: CampaignPopupProps) {
  const { _ } = useLingui();
  const scaling = useSnappedTypographyAccessibilityProps('chrome');
  const size = useIsSmallCampaign() ? 'text-xl' : 'text-2xl';
  const [isConfirming, setConfirming] = useState(false);
  if (isConfirming) {
    return (
      <UpgradeDialog
        externalSubmitting={submitting}
        onDismiss={() => onAction('DISMISSED')}
        onUpgraded={() => onAction('PRIMARY_CTA')}
      />
    );
  }
  return (
    <CampaignPopupShell
      accessibilityLabel={_('iCFmaa' /* Invitation to become a creator */)}
      onAction={(action) => (action === 'PRIMARY_CTA' ? setConfirming(true) : onAction(action))}
      submitting={submitting}
    >
      {({ disabled, requestAction }) => (
        <>
          <Image
            contentFit="contain"
            imageDelivery="source"
            source={artwork}
            style={[styles.placed, styles.artwork]}
          />
          <View
            className="rounded-badge border border-art-ink px-2 py-0.5"
            pointerEvents="none"
            style={[styles.placed, styles.stamp]}
          >
            <Typography className="text-sm text-art-accent" weight="bold" {...scaling}>
              {_('Hzpi7N' /* Task complete */)}
            </Typography>
          </View>
          <View className="gap-1" pointerEvents="none" style={[styles.placed, styles.words]}>
            <Typography
              align="center"
              className={cn('text-art-ink', size)}
              weight="bold"
              {...scaling}
            >
              {_('iCJDXh' /* Become a creator */)}
              {'\n'}
              <Typography className={cn('text-art-ink-soft', size)} weight="bold" {...scaling}>
                {_('dKle2N' /* Earn from your designs */)}
              </Typography>
            </Typography>
            <Typography align="center" className="text-xs text-art-muted" {...scaling}>
              {_('APyzyI' /* List · Reprice · Earn rewards */)}
            </Typography>
          </View>
          <CampaignLink
            disabled={disabled}
            label={_('yl0Syq' /* Details */)}
            onPress={() => requestAction('SECONDARY_CTA')}
            style={[styles.placed, styles.link]}
          />
          <CampaignPill
            disabled={disabled}
            label={_('WmBRY3' /* Upgrade now */)}
            onPress={() => requestAction('PRIMARY_CTA')}
            style={[styles.placed, styles.action]}
          />
          <CampaignCloseButton
            disabled={disabled}
            label={_('Vgi0Cb' /* Close upgrade invitation */)}
            onPress={() => requestAction('DISMISSED')}
            style={[styles.placed, styles.close]}
          />
        </>
      )}
    </CampaignPopupShell>
  );
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  artwork: { top: '-6%', left: 0, width: '100%', height: '96%' },
  stamp: { top: '38.5%', left: '17%', transform: [{ rotate: '-6deg' }] },
  words: { top: '43%', left: '10%', width: '74%' },
  link: { top: '57%', left: '25%', width: '50%' },
  action: { top: '62%', left: '22%', width: '56%' },
  close: { top: '74%', left: '50%', marginLeft: -22 },
});
