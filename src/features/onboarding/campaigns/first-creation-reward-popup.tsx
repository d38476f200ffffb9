import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Typography } from '@/components/ui/typography';
import { CampaignPopupShell } from '@/features/creator/campaign-popup-shell';

import artwork from '../../../../assets/images/campaigns/first-creation-reward.png';
import type { CampaignPopupProps } from './campaign-popup-props';
import { CampaignPoster } from './campaign-poster';

const FRAME = { top: '9%', left: '13%', width: '74%', height: '74%' } as const;

/** How much of the screen's height the ticket takes, on which the words stand. */
const TICKET = 0.173;
/** Sizes of the headline and the line below. Outside the ticket, white words could not be read. */
const SIZES = [
  ['text-2xl', 'text-xs'],
  ['text-lg', 'text-xs'],
  ['text-base', 'text-2xs'],
  ['text-sm', 'text-2xs'],
] as const;

/** Greets somebody's first product. */
export function FirstCreationRewardPopup({ state, onAction }: CampaignPopupProps) {
  const { _ } = useLingui();
  const scaling = useSnappedTypographyAccessibilityProps('chrome');
  const { height } = useSafeAreaFrame();
  const [step, setStep] = useState(0);
  const [headlineSize, sublineSize] = SIZES[step]!;
  const fitWords = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (layout.height > height * TICKET + 1 && step + 1 < SIZES.length) setStep(step + 1);
  };
  const words = state.flashSale
    ? {
        name: _('xWonPG' /* Gift for your first product */),
        headline: _('E1_wp0' /* Incentive gift pack has arrived */),
        subline: _('Ae4x_x' /* Buy it yourself or share it with friends … */),
        action: _('1Y0WUO' /* Use */),
      }
    : {
        name: _('pRuc95' /* Gift for your first product, to be confirmed */),
        headline: _('ClyYqc' /* Incentive gift package status to be confirmed */),
        subline: _('OB36zO' /* Your first product is ready You can use the gift once … */),
        action: _('X8j5Fj' /* Take a look */),
      };
  return (
    <CampaignPopupShell accessibilityLabel={words.name} onAction={onAction}>
      {(controls) => (
        <CampaignPoster
          action={{ label: words.action, top: '68.5%' }}
          artwork={artwork}
          close={{ label: _('urGtTp' /* Close reward */), top: '78%' }}
          frame={FRAME}
          {...controls}
        >
          <View
            className="justify-center gap-1 px-2"
            onLayout={fitWords}
            pointerEvents="none"
            style={styles.words}
          >
            <Typography
              align="center"
              className={cn('text-art-on-dark', headlineSize)}
              style={styles.headline}
              weight="bold"
              {...scaling}
            >
              {words.headline}
            </Typography>
            <Typography
              align="center"
              className={cn('text-art-on-dark', sublineSize)}
              weight="medium"
              {...scaling}
            >
              {words.subline}
            </Typography>
          </View>
        </CampaignPoster>
      )}
    </CampaignPopupShell>
  );
}

const styles = StyleSheet.create({
  words: {
    position: 'absolute',
    top: '15.5%',
    left: '17%',
    width: '66%',
    // Down to the lower edge of the ticket, in whose middle the words then stand.
    minHeight: `${TICKET * 100}%`,
    transform: [{ rotate: '-4deg' }],
  },
  headline: {
    fontWeight: '900',
    textShadowColor: '#2F6BFF',
    textShadowOffset: { width: 2, height: 2 },
    textShadowRadius: 0,
    transform: [{ skewX: '-6deg' }, { scaleX: 0.94 }],
  },
});
