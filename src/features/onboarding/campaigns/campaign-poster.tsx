import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { Image, type ImageProps } from '@/components/ui/image';
import type { CampaignPopupAction } from '@/features/creator/campaign-popup-shell';

import { CampaignCloseButton, CampaignPill } from './campaign-buttons';

type Placed = { label: string; top: `${number}%` };

type CampaignPosterProps = {
  artwork: ImageProps['source'];
  /** Where the picture lies in the panel, in parts of it. */
  frame: Pick<ViewStyle, 'top' | 'left' | 'width' | 'height'>;
  action: Placed;
  close: Placed;
  disabled: boolean;
  requestAction: (action: CampaignPopupAction) => unknown;
  /** The words over the picture. */
  children: ReactNode;
};

/** Of the height, as on the widest phones. In more room, the words would leave the picture. */
const MOST_WIDTH = 320 / 568;
/** On half a screen the words keep their size, and would cover one another in less. */
const ROOM_FOR_WORDS = 320;

/** A picture as large as the screen allows, with words and buttons in their places on it. */
export function CampaignPoster({
  artwork,
  frame,
  action,
  close,
  disabled,
  requestAction,
  children,
}: CampaignPosterProps) {
  const maxWidth = Math.max(ROOM_FOR_WORDS, MOST_WIDTH * useSafeAreaFrame().height);
  return (
    <View className="size-full self-center" pointerEvents="box-none" style={{ maxWidth }}>
      <Image
        contentFit="contain"
        imageDelivery="source"
        source={artwork}
        style={[styles.placed, frame]}
      />
      {children}
      <CampaignPill
        disabled={disabled}
        label={action.label}
        onPress={() => requestAction('PRIMARY_CTA')}
        style={[styles.placed, styles.action, { top: action.top }]}
      />
      <CampaignCloseButton
        disabled={disabled}
        label={close.label}
        onPress={() => requestAction('DISMISSED')}
        style={[styles.placed, styles.close, { top: close.top }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  action: { left: '22%', width: '56%' },
  close: { left: '50%', marginLeft: -22 },
});
