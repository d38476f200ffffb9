import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import { CampaignPopupShell } from '@/features/creator/campaign-popup-shell';

import artwork from '../../../../assets/images/campaigns/first-creation-invite.webp';
import { CampaignCloseButton, CampaignLink } from './campaign-buttons';
import type { CampaignPopupProps } from './campaign-popup-props';

const USUAL_QUOTA = 3;

/** Invites to design a first product, some pieces of which cost less. */
export function FirstCreationInvitePopup({ state, onAction }: CampaignPopupProps) {
  const { _ } = useLingui();
  const quotaTotal = state.flashSale?.quotaTotal ?? USUAL_QUOTA;
  return (
    <CampaignPopupShell
      accessibilityLabel={_('P02-r1' /* Invitation to create your first product */)}
      onAction={onAction}
    >
      {({ disabled, requestAction }) => (
        <View className="flex-1 items-center justify-center gap-4" pointerEvents="box-none">
          <View className="w-[82%] max-w-dialog rounded-sheet bg-art-tint p-3">
            <Image
              className="aspect-landscape w-full rounded-card"
              imageDelivery="source"
              source={artwork}
            />
            <View className="px-2 pt-4">
              <Typography align="center" className="text-xl text-art-ink" weight="bold">
                {_('tGkVY8' /* Design your first product */)}
                {'\n'}
                {_('pP9ohc' /* The first {quotaTotal} at the flash price */, { quotaTotal })}
              </Typography>
              <Pressable
                {...ariaState({ disabled })}
                className={cn(
                  'mt-5 min-h-12 w-full items-center justify-center rounded-full bg-art-surface-dark px-4 py-2 active:opacity-pressed',
                  disabled && 'opacity-50',
                )}
                disabled={disabled}
                onPress={() => requestAction('PRIMARY_CTA')}
                role="button"
              >
                <Typography align="center" className="text-art-on-dark" weight="bold">
                  {_('hd4VX1' /* Start creating */)}
                </Typography>
              </Pressable>
              <CampaignLink
                className="mt-1 min-h-12 self-center px-4"
                disabled={disabled}
                label={_('yl0Syq' /* Details */)}
                onPress={() => requestAction('SECONDARY_CTA')}
              />
            </View>
          </View>
          <CampaignCloseButton
            disabled={disabled}
            label={_('mQjgUg' /* Close invitation */)}
            onPress={() => requestAction('DISMISSED')}
          />
        </View>
      )}
    </CampaignPopupShell>
  );
}
