import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Typography } from '@/components/ui/typography';
import { CampaignPopupShell } from '@/features/creator/campaign-popup-shell';
import { CreatorUpgradeConfirmationDialog } from '@/features/creator/creator-upgrade-confirmation-dialog';

import artwork from '../../../../assets/images/campaigns/creator-upgrade-invite.png';
import { CampaignLink } from './campaign-buttons';
import type { CampaignPopupProps } from './campaign-popup-props';
import { CampaignPoster } from './campaign-poster';

const FRAME = { top: '-6%', left: 0, width: '100%', height: '96%' } as const;

/** Invites to become a creator. Its button leads to the dialog that does it, whose end is the answer. */
export function CreatorUpgradeInvitePopup({
  onAction,
  UpgradeDialog = CreatorUpgradeConfirmationDialog,
}: CampaignPopupProps) {
  const { _ } = useLingui();
  const scaling = useSnappedTypographyAccessibilityProps('chrome');
  // The picture shrinks with the screen, so on a low one its headline has to.
  const size = useSafeAreaFrame().height < 720 ? 'text-xl' : 'text-2xl';
  const [isConfirming, setConfirming] = useState(false);
  if (isConfirming) {
    return (
      <UpgradeDialog
        onDismiss={() => onAction('DISMISSED')}
        onUpgraded={() => onAction('PRIMARY_CTA')}
      />
    );
  }
  return (
    <CampaignPopupShell
      accessibilityLabel={_('iCFmaa' /* Invitation to become a creator */)}
      onAction={(action) => (action === 'PRIMARY_CTA' ? setConfirming(true) : onAction(action))}
    >
      {(controls) => (
        <CampaignPoster
          action={{ label: _('WmBRY3' /* Upgrade now */), top: '62%' }}
          artwork={artwork}
          close={{ label: _('Vgi0Cb' /* Close upgrade invitation */), top: '74%' }}
          frame={FRAME}
          {...controls}
        >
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
                {_('dKle2N' /* Earn by designing */)}
              </Typography>
            </Typography>
            <Typography align="center" className="text-xs text-art-muted" {...scaling}>
              {_('APyzyI' /* List · Reprice · Earn rewards */)}
            </Typography>
          </View>
          <CampaignLink
            disabled={controls.disabled}
            label={_('yl0Syq' /* Details */)}
            onPress={() => controls.requestAction('SECONDARY_CTA')}
            style={[styles.placed, styles.link]}
          />
        </CampaignPoster>
      )}
    </CampaignPopupShell>
  );
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  stamp: { top: '37%', left: '17%', transform: [{ rotate: '-6deg' }] },
  words: { top: '43%', left: '10%', width: '74%' },
  link: { top: '57%', left: '25%', width: '50%' },
});
